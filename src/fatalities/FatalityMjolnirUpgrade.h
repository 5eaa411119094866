#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// The hammer calls lightning: once, twice, higher each time, with bones in between. Third time lucky; the pieces land
// smoking.
class FatalityMjolnirUpgrade : public FatalityBase
{
public:
    static constexpr std::string_view SHOCK_EFFECT = "shock";

    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void StopFatality() override;
    void PlayFatalityStartSound() override;

private:
    struct LightningParameters
    {
        float delay = 0; // seconds since the one before
        float jumpForce = 0; // units/s of the trunk, which pulls up the rest
        float shakeAmplitude = 0;

        REFLECT(LightningParameters, delay, jumpForce, shakeAmplitude)
    };
    void ApplyEfect(const LightningParameters& bolt);
    void DestroyCharacter();
    void BoneEffectClass_OnCollided(SceneObject* piece);
    SceneObject* AddEffect(const BoneParticleSystem& effect); // to the part of that name

    // Template values
    AssetLink lightning;
    float delayBeforeStart = 2; // seconds that the scene lasts longer
    std::vector<LightningParameters> lightningParameters;
    std::vector<BoneParticleSystem> flyingBoneSystems, collidedBoneSystems;
    float brutalityEffectDelay = 0;

    std::vector<Ref<SceneObject>> particleSystems;
    float lightningTime = 0; // seconds left until the next
    size_t currentLightningCount = 0;

    REFLECT(FatalityMjolnirUpgrade, lightning, delayBeforeStart, lightningParameters, flyingBoneSystems,
            collidedBoneSystems, brutalityEffectDelay)
};
