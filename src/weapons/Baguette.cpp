#include "weapons/Baguette.h"

#include "duel/Ground.h"
#include "duel/Level.h"
#include "engine/ComponentNames.h"

static const NamedComponent<Baguette> ADDED;

ICollidable* Baguette::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (dynamic_cast<Ground*>(collidedObject))
    {
        Disabled(false);
        Vanish(info.position);
    }
    return collidedObject;
}
