#include "weapons/WeaponBowlDownExceptFatalityCollider.h"

#include "fighters/CharacterBase.h"

bool WeaponBowlDownExceptFatalityCollider::ShowsHitOn(ICollidable* collidedObject) const
{
    const auto* character = dynamic_cast<const CharacterBase*>(collidedObject);
    return IsLiving(collidedObject) && !(character && character->IsFinishHim());
}
