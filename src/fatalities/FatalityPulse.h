#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// The victim's parts swell and pop, each after a delay of its own. If deflationDuration is set, he then whirls about
// like a balloon that loses its air.
class FatalityPulse : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void StopFatality() override;
    void PlayFatalityStartSound() override;
    void PlayCrowdHappySound() override {} // not yet: the crowd cheers at the first pop
    virtual void ExplodePart(BoneFollower* boneUtility);
    virtual void CreateBloodEffects();

    bool ShouldCrowdHappySoundPlay() const { return shouldCrowdHappySoundPlay; }
    void SetShouldCrowdHappySoundPlay(bool value);

private:
    struct BoneInfo;
    using Update = void (FatalityPulse::*)(BoneInfo& info, float deltaTime);

    // A picture on a swelling bone, with its original position and size.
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
        Update currentUpdate = nullptr; // null once the part has popped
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
    Curve pulseCurve; // relative size, over the pulse's time from 0 to 1
    float timePulse = 1;   // seconds
    float randomDelay = 0; // seconds at most
    FatalityParts pulseParts{};
    AssetLink dizzyEffectPrefab;  // circles his head at the end
    float deflationDuration = 0; // seconds for which he whirls about
    AssetLink airEffectPrefab;

    std::vector<BoneInfo> currentPartsUpdate;
    float deflationTime = 0; // seconds left
    bool shouldCrowdHappySoundPlay = false;

    REFLECT(FatalityPulse, pulseCurve, timePulse, randomDelay, pulseParts, dizzyEffectPrefab, deflationDuration,
            airEffectPrefab)
};
