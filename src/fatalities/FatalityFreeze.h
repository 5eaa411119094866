#pragma once

#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityElement.h"

// Shivers, has to sneeze, and is stuck in the ice that grows round him. Crack: his pants stay warm.
class FatalityFreeze : public FatalityElement
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void StopFatality() override;
    void PlayCrowdHappySound() override {} // it cheers when the ice breaks
    void AnimationEnd(const Animation*) override {}

private:
    Routine GrowIce();

    // Template values
    std::vector<BoneParticleSystem> boneSystems;
    float freezeExplodeDelay = 1; // seconds he stands in the ice

    std::vector<Ref<SceneObject>> particleSystems;
    bool isFreezing = false; // the countdown waits

    REFLECT(FatalityFreeze, boneSystems, freezeExplodeDelay)
};
