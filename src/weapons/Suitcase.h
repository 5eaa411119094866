#pragma once

#include "weapons/WeaponGeneral.h"

// Springs open on the ground, and what was in it flies about.
class Suitcase : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;
    void EmitObjects() override;

private:
    bool isTrailActive = true;

    REFLECT(Suitcase)
};
