#pragma once

#include "fatalities/FatalitySatelite.h"

// Everybody's thumb likes him, thinks again, and presses. He never notices. It ends with the hand's own show.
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
