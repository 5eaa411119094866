#pragma once

#include "engine/Routine.h"
#include "ui/GUIPopup.h"

class FlatSprite;
class FlatTextMesh;
class GUIButton;
class GUIRibbon;

// A locked chest that one short video opens: the menu's free one before its time, or one more for the roulette.
class FreeChestPopup : public GUIPopup
{
public:
    static inline Event<bool> OnVideoWatched; // and the chest has been seen to open; true for the free one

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
    Ref<FlatTextMesh> hintLabel; // that it is free later
    Ref<SceneObject> chest;      // with its lock
    Ref<FlatSprite> chestSprite, lock;
    float hideDelay = 0.5f; // seconds that it is seen open

    bool isProposalPopup = true; // the free one
    bool isEarned = false;       // and not yet told

    REFLECT(FreeChestPopup, title, skipButton, hintLabel, chest, chestSprite, lock, hideDelay)
};
