#pragma once

#include "weapons/WeaponGeneral.h"

// Each tap makes it shed ice; it flies on.
class FrozenSpear : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;
    void EmitObjects() override;

private:
    int32_t emissionCount = 0; // taps that it has ice for; from the weapons table

    int32_t currentEmissionCount = 0;

    REFLECT(FrozenSpear, emissionCount)
};
