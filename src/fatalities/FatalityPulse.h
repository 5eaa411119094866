#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// Each part swells once, in its own time, and pops. Heartbeats. Some let go of the air at the end.
class FatalityPulse : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void StopFatality() override;
    void PlayFatalityStartSound() override;
    void PlayCrowdHappySound() override {} // it cheers at the first pop
    virtual void ExplodePart(BoneFollower* boneUtility);
    virtual void CreateBloodEffects();

    bool ShouldCrowdHappySoundPlay() const { return shouldCrowdHappySoundPlay; }
    void SetShouldCrowdHappySoundPlay(bool value);

private:
    struct BoneInfo;
    using Update = void (FatalityPulse::*)(BoneInfo& info, float deltaTime);

    // A picture that hangs on a pulsing bone, as it was.
    struct Picture
    {
        std::shared_ptr<Attachment> attachment;
        Vector2 position, scale;
    };
    struct BoneInfo
    {
        Ref<BoneFollower> currentBone;
        float updateTime = 0; // seconds of this phase: first the delay, then the pulse
        float currentTime = 0;
        Update currentUpdate = nullptr; // none: it has popped
        std::vector<std::string> currentSlots = {};
        std::vector<Picture> pictures = {};
    };

    void AddBone(BoneFollower* bone);
    void AddBones(const std::vector<BoneFollower*>& bones);
    void UpdateDelay(BoneInfo& info, float deltaTime);
    void UpdatePulse(BoneInfo& info, float deltaTime);
    void SetSize(BoneInfo& info, float size);
    void BeginDeflation();
    void Deflate(float deltaTime);

    // Template values
    Curve pulseCurve; // size over the share of a pulse
    float timePulse = 1;   // seconds
    float randomDelay = 0; // seconds at most
    FatalityParts pulseParts{};
    AssetLink dizzyEffectPrefab;  // round the head in the end
    float deflationDuration = 0; // seconds that he whirls about as a balloon does that lets go of its air
    AssetLink airEffectPrefab;

    std::vector<BoneInfo> currentPartsUpdate;
    float deflationTime = 0; // left
    bool shouldCrowdHappySoundPlay = false;

    REFLECT(FatalityPulse, pulseCurve, timePulse, randomDelay, pulseParts, dizzyEffectPrefab, deflationDuration,
            airEffectPrefab)
};
