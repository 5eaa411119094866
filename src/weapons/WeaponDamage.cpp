#include "weapons/WeaponDamage.h"

#include "weapons/WeaponGeneral.h"

#include <algorithm>

void WeaponDamage::OnCollide(WeaponGeneral* weapon, CollisionInfo& info, ICollidable* collidedObject)
{
    info.damage = weapon->DamagePercent() * std::min(weapon->SpeedRatio(), 1.0f) * damage;
    collidedObject->ApplyDamage(info);
}
