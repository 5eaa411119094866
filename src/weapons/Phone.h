#pragma once

#include "weapons/WeaponGeneral.h"

// Explodes a moment after it has hit the ground, and at once when it hits a fighter.
class Phone : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;
    void OnHitActivation() override;
    void OnTimerFinished() override;

private:
    float activationTime = 0; // from the weapons table: seconds between landing and explosion
    PendingAction fuse;       // the next turn waits for the explosion

    REFLECT(Phone, activationTime)
};
