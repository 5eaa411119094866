#include "weapons/EmittedHeart.h"

#include "engine/ComponentNames.h"

static const NamedComponent<EmittedHeart> named;

ICollidable* EmittedHeart::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (collidedObject)
        Explode();
    return collidedObject;
}
