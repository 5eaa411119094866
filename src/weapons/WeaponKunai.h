#pragma once

#include "weapons/WeaponGeneral.h"

// A tap splits it. Once it has hit something, it is too late.
class WeaponKunai : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override { return CollideForgettingTap(info); }

private:
    REFLECT(WeaponKunai)
};
