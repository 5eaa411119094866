#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// Lightning strikes the victim several times and throws him up. At the last bolt he falls to pieces, some burning.
class FatalityMjolnirUpgrade : public FatalityBase
{
public:
    static constexpr std::string_view SHOCK_EFFECT = "shock";

    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void PlayFatalityStartSound() override;

private:
    struct LightningParameters
    {
        float delay = 0; // seconds since the previous bolt
        float jumpForce = 0; // units/s that the trunk gains upwards
        float shakeAmplitude = 0;

        REFLECT(LightningParameters, delay, jumpForce, shakeAmplitude)
    };
    void ApplyEfect(const LightningParameters& bolt);
    void DestroyCharacter();
    void BoneEffectClass_OnCollided(SceneObject* piece);
    SceneObject* AddEffect(const BoneParticleSystem& effect); // to the ragdoll part of effect.boneName

    // Template values
    AssetLink lightning;
    float delayBeforeStart = 2; // seconds added to the scene's duration
    std::vector<LightningParameters> lightningParameters;
    std::vector<BoneParticleSystem> flyingBoneSystems, collidedBoneSystems; // until the scene ends
    std::vector<BoneParticleSystem> smudges; // from the last bolt on, they stay on him

    float lightningTime = 0; // seconds until the next bolt
    size_t currentLightningCount = 0;

    REFLECT(FatalityMjolnirUpgrade, lightning, delayBeforeStart, lightningParameters, flyingBoneSystems,
            collidedBoneSystems, smudges)
};
