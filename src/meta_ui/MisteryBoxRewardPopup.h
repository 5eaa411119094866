#pragma once

#include "session/PauseHold.h"
#include "ui/GUIPopup.h"

class GUIButton;
class GUIReward;
class SkeletonAnimation;

// Shows what was in a mystery box. GiftManager pays the reward when the popup closes.
class MisteryBoxRewardPopup : public GUIPopup
{
public:
    static inline Event<bool> OnRewardReceived; // true: coins; false: gems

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
    bool isRepalyPopupNeeded = false; // afterwards, MisteryBoxReplayPopup offers another box
    bool isTaken = false;
    PauseHold pause;

    REFLECT(MisteryBoxRewardPopup, box, reward, claimButton)
};
