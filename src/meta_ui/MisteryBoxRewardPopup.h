#pragma once

#include "session/PauseHold.h"
#include "ui/GUIPopup.h"

class GUIButton;
class GUIReward;
class SkeletonAnimation;

// What was in the box. It waits in GiftManager and is paid once, whichever way the popup goes: there is only one
// answer.
class MisteryBoxRewardPopup : public GUIPopup
{
public:
    static inline Event<bool> OnRewardReceived; // whether it was coins

    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    using GUIPopup::Hide;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

private:
    void Take();
    static void OfferAnotherBox();

    // Template values
    Ref<SkeletonAnimation> box;
    Ref<GUIReward> reward;
    Ref<GUIButton> claimButton;

    bool isCurrentCoinsReward = false;
    bool isRepalyPopupNeeded = false; // another box for a video
    bool isTaken = false;
    PauseHold pause;

    REFLECT(MisteryBoxRewardPopup, box, reward, claimButton)
};
