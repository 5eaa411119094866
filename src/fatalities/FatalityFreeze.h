#pragma once

#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityElement.h"

// The victim shivers, sneezes and freezes in a block of ice. It breaks, and only his pants and eyes are left.
class FatalityFreeze : public FatalityElement
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void PlayCrowdHappySound() override {} // not yet: the crowd cheers when the ice breaks
    void AnimationEnd(const Animation*) override {}

private:
    Routine GrowIce();

    // Template values
    std::vector<BoneParticleSystem> boneSystems;
    float freezeExplodeDelay = 1; // seconds for which he stands in the ice

    bool isFreezing = false; // while true, the scene's countdown waits

    REFLECT(FatalityFreeze, boneSystems, freezeExplodeDelay)
};
