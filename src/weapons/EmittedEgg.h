#pragma once

#include "core/AssetLink.h"
#include "weapons/WeaponGeneral.h"

// Laid in flight; bursts on whatever it hits.
class EmittedEgg : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;

private:
    // From the table of pieces
    AssetLink eggExplodeEffectPrefab;
    float fatalityDelay = 0; // seconds until the scene of one whom it finishes

    bool isFatalityWithDelay = false;

    REFLECT(EmittedEgg, eggExplodeEffectPrefab, fatalityDelay)
};
