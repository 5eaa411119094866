#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// A sign over his head, something pulls him up, and his soul leaves, waving. What is left comes apart like a doll.
class FatalityMagicSkull : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void PlayCrowdHappySound() override {} // it cheers when he comes apart

private:
    void WearCleanSkeleton();
    Routine StealSoul(CollisionInfo blow);
    void ComeApart(const CollisionInfo& blow);
    SceneObject* Show(const AssetLink& effect, Vector3 position);

    // Template values
    float delayBeforeStart = 0; // seconds of the sign alone
    float explodeDelay = 0;     // seconds from the soul's leaving
    float explodeCharacterForce = 400; // units/s
    AssetLink runeEffectPrefab, soulStealingEffectPrefab, burningBodyEffectPrefab, freeSoulEffectPrefab;

    Ref<SceneObject> runeEffect, soulStealingEffect;

    REFLECT(FatalityMagicSkull, delayBeforeStart, explodeDelay, explodeCharacterForce, runeEffectPrefab,
            soulStealingEffectPrefab, burningBodyEffectPrefab, freeSoulEffectPrefab)
};
