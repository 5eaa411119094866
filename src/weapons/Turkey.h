#pragma once

#include "core/AssetLink.h"
#include "engine/Routine.h"
#include "weapons/WeaponGeneral.h"

// A tap drops an egg. The bird itself explodes on whatever it hits.
class Turkey : public WeaponGeneral
{
public:
    void Shoot() override;
    void UpdateWeapon(float deltaTime) override;
    ICollidable* Collided(CollisionInfo& info) override;
    void OnTapActivation() override;

private:
    Routine LayEgg();

    // From the weapons table
    int32_t eggsCount = 0;
    float eggVelocity = 0, eggAngle = 0; // units/s, degrees
    AssetLink activationEffect, trailEffect;
    float fatalityDelay = 0; // seconds

    int32_t currentEggsCount = 0;
    bool isEggsSpawnActive = false;
    bool isFatalityWithDelay = false;
    float flapTime = 0; // wing beats so far

    REFLECT(Turkey, eggsCount, eggVelocity, eggAngle, activationEffect, trailEffect, fatalityDelay)
};
