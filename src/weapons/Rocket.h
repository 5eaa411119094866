#pragma once

#include "weapons/SwayingWeapon.h"

// Wobbles along its arc. A tap fires its engine: it speeds up in the direction in which it points.
class Rocket : public SwayingWeapon
{
public:
    ICollidable* Collided(CollisionInfo& info) override;
    void OnTapActivation() override;

protected:
    void UpdateNonPhysicalWeapon(float deltaTime) override;

private:
    float activatedSpeedMultiplier = 1; // from the weapons table

    bool isBeingActivated = false;

    REFLECT(Rocket, activatedSpeedMultiplier)
};
