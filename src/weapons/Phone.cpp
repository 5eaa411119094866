#include "weapons/Phone.h"

#include "engine/ComponentNames.h"
#include "fighters/CharacterBase.h"

static const NamedComponent<Phone> ADDED;

void Phone::OnHitActivation()
{
    fuse = PendingAction(level);
    Arm(WeaponActivationType::Timer, CollideObjectType::None, "OnTimerFinished", activationTime);
}

void Phone::OnTimerFinished()
{
    Explode();
    fuse.End();
}

ICollidable* Phone::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (dynamic_cast<CharacterBase*>(collidedObject))
    {
        OnTimerFinished();
        isCollideEnabled = false;
    }
    return collidedObject;
}
