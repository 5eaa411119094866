#pragma once

#include "fatalities/FatalityBreak.h"
#include "fatalities/FatalityEffect.h"

// Goal. He smokes wherever it touched him.
class FatalityBurningBall : public FatalityBreak
{
public:
    using FatalityBreak::BreakPart;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void BreakPart(Collider* partCollider, BoneFollower* utilityBone) override;

private:
    std::vector<BoneParticleSystem> boneSystems; // template value: one for each part
    std::vector<Ref<SceneObject>> particleSystems;

    REFLECT(FatalityBurningBall, boneSystems)
};
