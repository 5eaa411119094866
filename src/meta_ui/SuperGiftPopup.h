#pragma once

#include "engine/Routine.h"
#include "ui/GUIPopup.h"

class FlatSlicedSprite;
class FlatTextMesh;
class GUIButton;
class GUIReward;
class InterfaceParts;

ENUM(SuperGiftRewardState, None = 0, Received = 1, Current = 2, Next = 3)

// Three rewards a day, one after the other, for a short video each.
class SuperGiftPopup : public GUIPopup
{
public:
    static inline Event<bool> OnRewardReceived; // true: paid in coins; sent before the payment
    static inline Event<> OnAllRewardsReceived;

    static SceneObject* MakeTemplate();

    void OnEnable() override;
    using GUIPopup::Hide;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void RewardButton_OnClick();

private:
    struct Step
    {
        Ref<FlatSlicedSprite> card, dimCard;
        Ref<GUIReward> reward;
        Ref<GUIButton> button;
        Ref<FlatTextMesh> label; // shown instead of the button
        Ref<SceneObject> check;

        REFLECT(Step, card, dimCard, reward, button, label, check)
    };
    struct Reward
    {
        bool isInCoins;
        int32_t value; // for coins, twice this value is credited
    };
    Step MakeStep(InterfaceParts& panel, float left, Vector2 uprightCorner);
    Reward RewardOf(size_t step) const;
    void ShowSteps();
    void SetRewardActivity(const Step& step, SuperGiftRewardState state);
    void Celebrate(size_t number);
    Routine HideSoon();

    // Template values
    std::vector<Step> steps;

    // The table SuperGiftPopup.json can set these.
    int32_t firstDayReward = 0, secondDayReward = 0, thirdDayReward = 0;
    bool isFirstRewardInCoins = true, isSecondRewardInCoins = true, isThirdRewardInCoins = false;
    float hideDelay = 0.5f; // seconds from the third reward until the popup closes

    bool isWaitingForVideo = false;

    REFLECT(SuperGiftPopup, steps, firstDayReward, secondDayReward, thirdDayReward, isFirstRewardInCoins,
            isSecondRewardInCoins, isThirdRewardInCoins, hideDelay)
};
