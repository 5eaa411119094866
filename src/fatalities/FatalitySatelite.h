#pragma once

#include "fatalities/FatalityBase.h"

#include "core/AssetLink.h"

class ObserverPhysics;

// He lies there, a shadow grows round him, and something far too large comes down. Others of this kind stick in the
// ground, bring a show along, or rain.
class FatalitySatelite : public FatalityBase
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void PlayCrowdHappySound() override {} // it cheers at the impact

protected:
    virtual Routine CreateSatellite();
    virtual void SetSateliteVelocity(); // aims it at the body
    virtual void ObserverPhysics_EventTriggerEnter(Collider* other);
    virtual void GroundCollided(Collider* ground);
    virtual void CharacterCollided(Collider* part, bool isSoundNeed);
    virtual void RemoveEventHandlers(); // no further contacts are heard
    void FallStraight(); // a launch without aim

    RigidBody* SateliteBody() const;
    Vector3 FloorBelowSatelite();
    void StickInGround(); // upright, or as it came
    Routine Quiver();

    // Template values
    Ref<SceneProp> prefabSatelite;
    Vector2 spawnPoint; // units from the body
    float startVerticalSpeed = -1000; // units/s
    float delayBeforeStart = 0; // seconds
    bool shouldPierceInGround = false;
    float depthInGround = 8; // units
    float leftAngleVar = 0, rightAngleVar = 0; // degrees by which it may come from either side
    std::string characterCollisionSound, createSound;
    bool isExplodeCharacterNeeded = true;
    AssetLink groundCollisionEffectPrefab, trailEffectPrefab;
    bool isApplyCharacterRagdollNeeded = true;
    float shakeForce = 5;

    Ref<SceneObject> trail, currentSatelite;
    bool isCharacterDamaged = false;

private:
    void ObserverPhysics_EventCollisionEnter(const Collision& collision);
    float RandomSpawnX() const;
    bool IsWayBlocked() const; // by a slope

    REFLECT_IN_SOURCE(FatalitySatelite)
};
