#include "weapons/Rocket.h"

#include "engine/ComponentNames.h"

#include <cmath>

static const NamedComponent<Rocket> named;

void Rocket::OnTapActivation()
{
    isBeingActivated = true;
    SetIsRotateFromDirection(true);
    velocity = GetTransform()->Right() * (velocity.Length() * activatedSpeedMultiplier);
}

void Rocket::UpdateNonPhysicalWeapon(float deltaTime)
{
    if (!isFlying)
        return;
    if (isBeingActivated)
    {
        previousPosition = GetTransform()->Position();
        if (!SweepAndCollide(velocity * deltaTime))
            WeaponGeneral::UpdateNonPhysicalWeapon(deltaTime);
        return;
    }
    velocity.y -= Gravity() * deltaTime;
    AdvanceCentre(deltaTime);
    Sway(std::cos(currentAngle));
    const Vector3 way = Step();
    if (SweepAndCollide(way))
        return;
    FaceAlong(way);
    MoveTo(previousWavePosition);
}

ICollidable* Rocket::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = SwayingWeapon::Collided(info);
    if (collidedObject)
        Explode();
    return collidedObject;
}
