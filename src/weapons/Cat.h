#pragma once

#include "weapons/WeaponGeneral.h"

// Clings to whoever it hits. On the ground it is gone in a puff.
class Cat : public WeaponGeneral
{
public:
    void DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth) override;

private:
    Routine Vanish();

    Ref<SceneObject> deathEffect;

    REFLECT(Cat)
};
