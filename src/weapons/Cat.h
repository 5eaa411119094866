#pragma once

#include "weapons/WeaponGeneral.h"

// Sticks to a fighter that it hits. On the ground it vanishes in a puff of smoke.
class Cat : public WeaponGeneral
{
public:
    void DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth) override;

private:
    Routine VanishInPuff();

    Ref<SceneObject> deathEffect;

    REFLECT(Cat)
};
