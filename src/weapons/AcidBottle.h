#pragma once

#include "weapons/WeaponGeneral.h"

// Breaks, and its drops lie in wait.
class AcidBottle : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;

private:
    REFLECT(AcidBottle)
};
