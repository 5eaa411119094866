#pragma once

#include "weapons/WeaponGeneral.h"

class EmittedObject;

// Leaves fires where it bounces on the ground.
class WeaponBurningBall : public WeaponGeneral
{
public:
    void OnCreate() override;
    void UpdateWeapon(float deltaTime) override;
    ICollidable* Collided(CollisionInfo& info) override;
    void SetIdleEffectEnabled(bool) override {}

private:
    void LeaveFire(float x);

    // From the weapons table
    Ref<EmittedObject> emittedFirePrefab;
    float minSpeedForSpawnFire = 0; // units/s

    std::vector<Vector3> spawnFirePositions;

    REFLECT(WeaponBurningBall, emittedFirePrefab, minSpeedForSpawnFire)
};
