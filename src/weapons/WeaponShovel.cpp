#include "weapons/WeaponShovel.h"

#include "engine/ComponentNames.h"

static const NamedComponent<WeaponShovel> ADDED;

void WeaponShovel::OnTapActivation()
{
    SetIsRotateFromDirection(isRotateFromDirectionAfterActivation);
    RigidBody* body = CachedRigidbody();
    body->SetVelocity({body->Velocity().x > 0 ? activatedSpeed : -activatedSpeed, 0, 0});
}
