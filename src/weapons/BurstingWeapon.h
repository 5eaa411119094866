#pragma once

#include "weapons/WeaponGeneral.h"

// Explodes on whatever it hits.
class BurstingWeapon : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override
    {
        ICollidable* collidedObject = WeaponGeneral::Collided(info);
        if (collidedObject)
            Explode();
        return collidedObject;
    }

private:
    REFLECT(BurstingWeapon)
};
