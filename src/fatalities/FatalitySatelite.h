#pragma once

#include "fatalities/FatalityBase.h"

#include "core/AssetLink.h"

class ObserverPhysics;

// Something far too large falls on the victim.
class FatalitySatelite : public FatalityBase
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void PlayCrowdHappySound() override {} // not yet: the crowd cheers at the impact

protected:
    virtual Routine CreateSatellite();
    virtual void SetSateliteVelocity(); // aims it at the victim
    virtual void ObserverPhysics_EventTriggerEnter(Collider* other);
    virtual void GroundCollided(Collider* ground);
    virtual void CharacterCollided(Collider* part, bool isSoundNeed);
    virtual void RemoveEventHandlers(); // further contacts are ignored
    void FallStraight(); // starts it straight down, without aiming

    RigidBody* SateliteBody() const;
    Vector3 FloorBelowSatelite();
    void StickInGround(); // stops it, with its lower end in the ground
    Routine Quiver();

    // Template values
    Ref<SceneProp> prefabSatelite;
    Vector2 spawnPoint; // units from the body
    float startVerticalSpeed = -1000; // units/s
    float delayBeforeStart = 0; // seconds
    bool shouldPierceInGround = false;
    float depthInGround = 8; // units
    float leftAngleVar = 0, rightAngleVar = 0; // degrees by which the spawn point varies, seen from the victim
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
    bool IsWayBlocked() const; // by the ground

    REFLECT_IN_SOURCE(FatalitySatelite)
};
