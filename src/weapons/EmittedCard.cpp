#include "weapons/EmittedCard.h"

#include "engine/ComponentNames.h"

static const NamedComponent<EmittedCard> ADDED;

void EmittedCard::Shoot()
{
    WeaponGeneral::Shoot();
    CachedRigidbody()->SetUseGravity(false);
}
