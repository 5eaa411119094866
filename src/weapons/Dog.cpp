#include "weapons/Dog.h"

#include "engine/ComponentNames.h"

static const NamedComponent<Dog> ADDED;

void Dog::OnTapActivation()
{
    SetIsRotateFromDirection(true);
    SetDamagePercent(activatedDamagePercent);
    RigidBody* body = CachedRigidbody();
    body->SetVelocity({body->Velocity().x > 0 ? activatedSpeed : -activatedSpeed, 0, 0});
    Arm(WeaponActivationType::Hit, CollideObjectType::All, "OnHitActivation");
}
