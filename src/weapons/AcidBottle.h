#pragma once

#include "weapons/WeaponGeneral.h"

// Breaks at its first hit into drops of acid. They hurt a fighter whom they strike, or who falls on them later.
class AcidBottle : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;

private:
    REFLECT(AcidBottle)
};
