#pragma once

#include "weapons/WeaponGeneral.h"

// A tap splits it, but only before its first hit.
class WeaponKunai : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override { return CollideForgettingTap(info); }

private:
    REFLECT(WeaponKunai)
};
