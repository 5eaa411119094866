#pragma once

#include "fatalities/FatalityBase.h"

// A spiky plant grows under the victim and closes over him.
class FatalitySpikySeed : public FatalityBase
{
public:
    static constexpr SoundKey EXPLOSION_SOUND = "blood_fountain_loop";
    static constexpr std::string_view CHARACTER_BREAK_EVENT_NAME = "Break", GROW_UP_SKELETON = "grow_up_skeleton",
                                      GROW_UP_SKELETON_BEEFY = "grow_up_skeleton_beefy",
                                      GROW_UP_SKELETON_PLUMPY = "grow_up_skeleton_plumpy";

    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;

private:
    std::string_view AnimationName(); // for the victim's body type
    void GrowTree();
    void SpikyTreeAnimation_State_Event(int32_t track, const EventData* event);
    Routine StartBloodEffects();

    // Template values
    Ref<SceneProp> spikyTreeAnimation;
    float treeAppearDelay = 0, bloodEffectsDelay = 0; // seconds, one after the other

    Ref<SkeletonAnimation> spikyTree;
    Ref<WeaponGeneral> seed; // the weapon that struck the victim

    REFLECT(FatalitySpikySeed, spikyTreeAnimation, treeAppearDelay, bloodEffectsDelay)
};
