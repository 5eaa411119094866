#pragma once

#include "weapons/WeaponGeneral.h"

// Drops a piece of ice at each tap, and flies on.
class FrozenSpear : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;
    void EmitObjects() override;

private:
    int32_t emissionCount = 0; // number of taps that drop ice; from the weapons table

    int32_t currentEmissionCount = 0;

    REFLECT(FrozenSpear, emissionCount)
};
