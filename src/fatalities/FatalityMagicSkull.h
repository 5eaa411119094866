#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// A sign appears over the victim's head, he is pulled up, his soul leaves him, and his body falls to pieces.
class FatalityMagicSkull : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void PlayCrowdHappySound() override {} // not yet: the crowd cheers when he falls to pieces

private:
    void WearCleanSkeleton();
    Routine StealSoul(CollisionInfo blow);
    void ComeApart(const CollisionInfo& blow);
    SceneObject* Show(const AssetLink& effect, Vector3 position);

    // Template values
    float delayBeforeStart = 0; // seconds until the victim is pulled up
    float explodeDelay = 0;     // seconds from the soul's exit to the body's burst
    float explodeCharacterForce = 400; // units/s
    AssetLink runeEffectPrefab, soulStealingEffectPrefab, burningBodyEffectPrefab, freeSoulEffectPrefab;

    Ref<SceneObject> runeEffect, soulStealingEffect;

    REFLECT(FatalityMagicSkull, delayBeforeStart, explodeDelay, explodeCharacterForce, runeEffectPrefab,
            soulStealingEffectPrefab, burningBodyEffectPrefab, freeSoulEffectPrefab)
};
