#pragma once

#include "weapons/WeaponGeneral.h"

// Crumbles on the ground.
class Baguette : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;

private:
    REFLECT(Baguette)
};
