#pragma once

#include "weapons/WeaponGeneral.h"

// Rings where it lies, and bursts. On a fighter it doesn't wait.
class Phone : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;
    void OnHitActivation() override;
    void OnTimerFinished() override;

private:
    float activationTime = 0; // from the weapons table: seconds

    REFLECT(Phone, activationTime)
};
