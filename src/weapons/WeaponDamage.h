#pragma once

#include "core/ICollidable.h"
#include "engine/Component.h"

class WeaponGeneral;

// Lets a weapon's collider do damage.
class WeaponDamage : public Component
{
public:
    void OnCollide(WeaponGeneral* weapon, CollisionInfo& info, ICollidable* collidedObject);
    void SetDamage(float value) { damage = value; }

private:
    float damage = 0; // of a hit at the weapon's full speed

    REFLECT(WeaponDamage, damage)
};
