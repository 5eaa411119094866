#pragma once

#include "weapons/WeaponCollider.h"

// Makes the weapon stick in what it hits. A weapon that is too slow for that bounces off a fighter.
class WeaponDriveIntoCollider : public WeaponCollider
{
public:
    void OnCollide(WeaponGeneral* weapon, CollisionInfo& info, ICollidable* collidedObject) override;

    void SetPenetration(float newMinSpeedRatio, float newDepth)
    {
        minSpeedRatio = newMinSpeedRatio;
        penetrationDepth = newDepth;
    }

private:
    float minSpeedRatio = 0;    // share of the weapon's full speed
    float penetrationDepth = 0; // units at full speed

    REFLECT(WeaponDriveIntoCollider, minSpeedRatio, penetrationDepth)
};
