#pragma once

#include "weapons/WeaponGeneral.h"

// Springs open at its first hit and throws out its contents.
class Suitcase : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;
    void EmitObjects() override;

private:
    bool isTrailActive = true;

    REFLECT(Suitcase)
};
