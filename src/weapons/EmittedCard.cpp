#include "weapons/EmittedCard.h"

#include "engine/ComponentNames.h"

static const NamedComponent<EmittedCard> named;

void EmittedCard::Shoot()
{
    WeaponGeneral::Shoot();
    CachedRigidbody()->SetUseGravity(false);
}
