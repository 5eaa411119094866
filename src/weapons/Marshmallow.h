#pragma once

#include "weapons/WeaponGeneral.h"

// Sticks to a fighter and sets him on fire.
class Marshmallow : public WeaponGeneral
{
public:
    void DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth) override;

private:
    REFLECT(Marshmallow)
};
