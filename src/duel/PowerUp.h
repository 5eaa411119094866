#pragma once

#include "core/AssetLink.h"
#include "duel/FlyingObject.h"

class Sprite;
class TrailVertex;

ENUM(PowerUpType, Gold = 0, Time = 1)

// A flying object that gives coins or extra time when it is hit.
class PowerUp : public FlyingObject
{
public:
    static SceneObject* MakeTemplate();

    void OnTriggerEnter(Collider* other) override;
    void Init(LevelBirdsHunt* newLevel) override;
    void UpdateObject(float deltaTime) override;
    void DamageApplied(FlyingObjectDamageType damageType, Vector2 direction) override;
    bool OnCollision(CollisionInfo&) override { return isFlying; }
    void ApplyDamage(CollisionInfo&) override { Hit(); }
    void Hit() { DamageApplied(FlyingObjectDamageType::None, {}); }

    PowerUpType TypePowerUp() const { return typePowerUp; }
    void SetTypePowerUp(PowerUpType value);

private:
    // Template values
    float timeAddMin = 0, timeAddMax = 0; // seconds
    Ref<Sprite> spriteCoin, spriteTime;
    Ref<TrailVertex> currentTrail;
    AssetLink timeEffect{"effects/PowerUpTime"}, goldEffect{"effects/PowerUpGold"};

    float currentTimeAdd = 0;
    PowerUpType typePowerUp{};

    REFLECT(PowerUp, timeAddMin, timeAddMax, spriteCoin, spriteTime, currentTrail, timeEffect, goldEffect)
};
