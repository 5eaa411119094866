#include "weapons/WeaponBowlDownExceptFatalityCollider.h"

#include "engine/ComponentNames.h"
#include "fighters/CharacterBase.h"

static const NamedComponent<WeaponBowlDownExceptFatalityCollider> ADDED;

bool WeaponBowlDownExceptFatalityCollider::ShowsHitOn(ICollidable* collidedObject) const
{
    const auto* character = dynamic_cast<const CharacterBase*>(collidedObject);
    return IsLiving(collidedObject) && !(character && character->IsFinishHim());
}
