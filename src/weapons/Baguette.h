#pragma once

#include "weapons/WeaponGeneral.h"

// Disappears when it hits the ground.
class Baguette : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;

private:
    REFLECT(Baguette)
};
