#pragma once

#include "fatalities/FatalityBreak.h"
#include "fatalities/FatalityEffect.h"

// The victim is sooty and smokes. If the ball struck another part than his head, his limbs burn too. If
// GlobalSettings::AllowBreakPart is on, all of these come off.
class FatalityBurningBall : public FatalityBreak
{
public:
    using FatalityBreak::BreakPart;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void BreakPart(Collider* partCollider, BoneFollower* utilityBone) override;

private:
    // Template values
    std::vector<BoneParticleSystem> boneSystems; // flames, until the scene ends
    std::vector<BoneParticleSystem> smudges; // they stay on him

    REFLECT(FatalityBurningBall, boneSystems, smudges)
};
