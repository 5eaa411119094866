#pragma once

#include "core/AssetLink.h"
#include "weapons/WeaponGeneral.h"

// An egg that the turkey lays in flight. It bursts on whatever it hits.
class EmittedEgg : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;

private:
    // From the table of pieces
    AssetLink eggExplodeEffectPrefab;
    float fatalityDelay = 0; // seconds

    bool isFatalityWithDelay = false;

    REFLECT(EmittedEgg, eggExplodeEffectPrefab, fatalityDelay)
};
