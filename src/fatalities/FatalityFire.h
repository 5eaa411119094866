#pragma once

#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityElement.h"

// Runs on the spot, burning, until there is a heap of ash. It has eyes.
class FatalityFire : public FatalityElement
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void PlayFatalityStartSound() override;
    void AnimationEnd(const Animation* animation) override;

private:
    // Template values
    std::vector<BoneParticleSystem> boneSystems;
    Ref<FatalityMask> masks, decal; // at the end, and at the start

    std::vector<Ref<SceneObject>> particleSystems;

    REFLECT(FatalityFire, boneSystems, masks, decal)
};
