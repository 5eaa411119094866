#pragma once

#include "fatalities/FatalitySatelite.h"

// A huge hand gives the victim a thumbs-up, turns over and crushes him. The scene has no countdown: it ends after the
// hand's animation.
class FatalityBroskYarlWeapon : public FatalitySatelite
{
public:
    static constexpr std::string_view LIKE_FATALITY = "like_fatality", CRASH_EVENT = "Crash";

    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float) override {}
    void ExplodeCharacter(bool isNeedBloodEffects) override;

private:
    void ShowHand();
    void Hand_Event(int32_t track, const EventData* event);
    void Hand_Complete(int32_t track);

    Ref<SceneProp> likeAnimation; // template values
    AssetLink likeEffectPrefab;

    Ref<SkeletonAnimation> currentAnimation;

    REFLECT(FatalityBroskYarlWeapon, likeAnimation, likeEffectPrefab)
};
