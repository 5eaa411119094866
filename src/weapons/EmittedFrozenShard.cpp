#include "weapons/EmittedFrozenShard.h"

#include "engine/ComponentNames.h"
#include "engine/Random.h"

static const NamedComponent<EmittedFrozenShard> ADDED;

void EmittedFrozenShard::Shoot()
{
    WeaponGeneral::Shoot();
    const float share = Random::Game.Range(minSpeedRelativeDeviation, maxSpeedRelativeDeviation);
    CachedRigidbody()->SetVelocity(CachedRigidbody()->Velocity() * share);
}
