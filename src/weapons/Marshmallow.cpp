#include "weapons/Marshmallow.h"

#include "engine/ComponentNames.h"
#include "weapons/WeaponCollider.h"

static const NamedComponent<Marshmallow> ADDED;

void Marshmallow::DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth)
{
    const PendingAction sticking(level); // the turn goes on until the fire has begun
    WeaponGeneral::DriveInto(collidedObject, info, depth);
    if (!WeaponCollider::IsLiving(collidedObject))
        return;
    StartDamageField();
    isActivated = true;
}
