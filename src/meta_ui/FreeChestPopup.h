#pragma once

#include "engine/Routine.h"
#include "ui/GUIPopup.h"

class FlatSprite;
class FlatTextMesh;
class GUIButton;
class GUIRibbon;

// Offers a chest for a video: the menu's free chest before its waiting time is over, or an extra one for the roulette.
class FreeChestPopup : public GUIPopup
{
public:
    static inline Event<bool> OnVideoWatched; // sent after the popup has closed; true: the menu's free chest

    static SceneObject* MakeTemplate();
    static void Open(bool isRoulettePopup);

    void OnEnable() override;
    void Init(bool isRoulettePopup);
    using GUIPopup::Hide;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

private:
    void SkipButton_OnClick();
    static void GetReward(bool isFreeChest);
    Routine Appear();
    Routine Open();

    // Template values
    Ref<GUIRibbon> title;
    Ref<GUIButton> skipButton;
    Ref<FlatTextMesh> hintLabel; // says that waiting is free, or that a video is needed
    Ref<SceneObject> chest;      // with its lock
    Ref<FlatSprite> chestSprite, lock;
    float hideDelay = 0.5f; // additional seconds for which the open chest is shown

    bool isProposalPopup = true; // for the menu's free chest; false: for the roulette
    bool isEarned = false;       // the video was watched, and OnVideoWatched isn't sent yet

    REFLECT(FreeChestPopup, title, skipButton, hintLabel, chest, chestSprite, lock, hideDelay)
};
