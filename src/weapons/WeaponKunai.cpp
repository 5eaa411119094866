#include "weapons/WeaponKunai.h"

#include "engine/ComponentNames.h"

static const NamedComponent<WeaponKunai> named;

ICollidable* WeaponKunai::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (collidedObject && HasTapLeft())
        RemoveAllActivations();
    return collidedObject;
}
