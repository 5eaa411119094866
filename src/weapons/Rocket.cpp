#include "weapons/Rocket.h"

#include "engine/ComponentNames.h"

static const NamedComponent<Rocket> ADDED;

void Rocket::OnTapActivation()
{
    isBeingActivated = true;
    SetIsRotateFromDirection(true);
    velocity = GetTransform()->Right() * (velocity.Length() * activatedSpeedMultiplier);
}

void Rocket::UpdateNonPhysicalWeapon(float deltaTime)
{
    if (!isBeingActivated)
    {
        SwayingWeapon::UpdateNonPhysicalWeapon(deltaTime);
        return;
    }
    previousPosition = GetTransform()->Position();
    if (isFlying && !SweepAndCollide(velocity * deltaTime))
        WeaponGeneral::UpdateNonPhysicalWeapon(deltaTime);
}

ICollidable* Rocket::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = SwayingWeapon::Collided(info);
    if (collidedObject)
        Explode();
    return collidedObject;
}
