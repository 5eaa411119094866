#pragma once

#include "weapons/WeaponGeneral.h"

class EmittedObject;

// Rolls on, and leaves a fire wherever it strikes the ground hard.
class WeaponBurningBall : public WeaponGeneral
{
public:
    void OnCreate() override;
    void UpdateWeapon(float deltaTime) override;
    ICollidable* Collided(CollisionInfo& info) override;
    void SetIdleEffectEnabled(bool) override {} // the fire round the ball never goes out

private:
    void LeaveFire(float x);

    // From the weapons table
    Ref<EmittedObject> emittedFirePrefab;
    float minSpeedForSpawnFire = 0; // units/s

    std::vector<Vector3> spawnFirePositions;

    REFLECT(WeaponBurningBall, emittedFirePrefab, minSpeedForSpawnFire)
};
