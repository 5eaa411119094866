#pragma once

#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityElement.h"

// The victim burns and runs on the spot. In the end he is a heap of ash with eyes.
class FatalityFire : public FatalityElement
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void PlayFatalityStartSound() override;
    void AnimationEnd(const Animation* animation) override;

private:
    // Template values
    std::vector<BoneParticleSystem> boneSystems;
    Ref<FatalityMask> masks, decal; // wounds: `decal` at the start, `masks` at the end

    REFLECT(FatalityFire, boneSystems, masks, decal)
};
