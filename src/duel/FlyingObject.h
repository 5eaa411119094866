#pragma once

#include "core/ICollidable.h"
#include "duel/LevelObject.h"

class AssetLink;
class LevelBirdsHunt;
struct ExplosionInfo;

ENUM(FlyingObjectDamageType, None = 0, Fire = 1, Electricity = 2)

// An object that crosses the sky above the hunter in a wavy line, until it is hit or too far away.
class FlyingObject : public LevelObject, public ICollidable
{
public:
    virtual void Init(LevelBirdsHunt* newLevel);
    virtual void Disabled() { isFlying = false; }
    virtual void UpdateObject(float deltaTime); // in each fixed step
    virtual void Remove();
    void OverTheEdge();
    void JoinFlock(const FlyingObject& leader, int32_t place); // flies like the leader, above or below it
    virtual void ApplyExlosionForce(const ExplosionInfo& info);
    virtual void DamageApplied(FlyingObjectDamageType, Vector2 /*direction*/) {}

    bool OnCollision(CollisionInfo&) override { return true; }
    void ApplyDamage(CollisionInfo&) override {}
    void ApplyForce(float, ForceMode, CollisionInfo&) override {}
    bool IsAffectedInRadius(Vector3 position, float radius) override;
    std::vector<Collider*> AffectedObjects(Vector3 position, float radius) override;

    bool IsFlying() const { return isFlying; }
    bool IsFlipped() const { return isFlipped; } // flies to the right
    void SetIsFlipped(bool value);
    float VelocityX() const { return currentVelocityX; }

protected:
    void DrawWave(); // picks a random amplitude and period for the wavy flight
    void ShowEffect(const AssetLink& effect, Vector3 position) const;
    void AddTime(float seconds) const; // to the match's timer; also shows the seconds above the object

    // Template values. The object appears spotPositionX units from the hunter.
    float edgeWidth = 1800; // distance from the hunter at which the object is removed, units
    float velocityXMin = 280, velocityXMax = 400, velocityIncreaseByWave = 100, velocityLimit = 1000; // units/s
    float spotPositionXMin = 0, spotPositionXMax = 0, spotPositionYMin = 0, spotPositionYMax = 0;
    float amplitudeMin = 0, amplitudeMax = 0, periodMin = 0, periodMax = 0;
    int32_t goldMin = 0, goldMax = 0;
    Ref<Collider> bodyCollider;

    Ref<LevelBirdsHunt> level;
    float currentPeriod = 1, currentAmplitude = 0, flyTime = 0, currentVelocityX = 0;
    int32_t currentGold = 0;
    Vector2 startPosition;
    bool isFlying = false, isFlipped = false;

    REFLECT(FlyingObject, type, edgeWidth, velocityXMin, velocityXMax, velocityIncreaseByWave, velocityLimit,
            spotPositionXMin, spotPositionXMax, spotPositionYMin, spotPositionYMax, amplitudeMin, amplitudeMax,
            periodMin, periodMax, goldMin, goldMax, bodyCollider)
};
