#pragma once

#include "core/ICollidable.h"
#include "engine/Component.h"

class CharacterBase;
class WeaponGeneral;

// How a weapon reacts when one of its colliders hits something. This class lets it bounce off fighters and birds.
class WeaponCollider : public Component
{
public:
    virtual void OnCollide(WeaponGeneral* weapon, CollisionInfo& info, ICollidable* collidedObject);
    static bool IsLiving(ICollidable* collidedObject); // a fighter or a bird

protected:
    void ShakeCamera(WeaponGeneral* weapon, ICollidable* collidedObject) const;

    float shakeDuration = 0.5f; // seconds
    float shakeAmplitude = 5;

    REFLECT_IN_SOURCE(WeaponCollider)
};
