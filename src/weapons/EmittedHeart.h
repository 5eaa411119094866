#pragma once

#include "weapons/WeaponGeneral.h"

// Breaks on whatever it hits.
class EmittedHeart : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;

private:
    REFLECT(EmittedHeart)
};
