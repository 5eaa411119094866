#pragma once

#include "fatalities/FatalityBreak.h"
#include "fatalities/FatalityEffect.h"

// The victim's head smokes. If the ball struck another part, his limbs smoke or burn too. If
// GlobalSettings::AllowBreakPart is on, all of these come off.
class FatalityBurningBall : public FatalityBreak
{
public:
    using FatalityBreak::BreakPart;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void BreakPart(Collider* partCollider, BoneFollower* utilityBone) override;

private:
    std::vector<BoneParticleSystem> boneSystems; // template value
    std::vector<Ref<SceneObject>> particleSystems;

    REFLECT(FatalityBurningBall, boneSystems)
};
