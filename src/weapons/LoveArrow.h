#pragma once

#include "weapons/WeaponGeneral.h"

// Falls apart into hearts on a tap, or where it sticks in the ground.
class LoveArrow : public WeaponGeneral
{
public:
    void DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth) override;
    void OnTapActivation() override;

private:
    REFLECT(LoveArrow)
};
