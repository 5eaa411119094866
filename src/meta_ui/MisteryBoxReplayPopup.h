#pragma once

#include "session/PauseHold.h"
#include "ui/GUIPopup.h"

class GUIButton;
class SkeletonAnimation;

// After a mystery box, offers a second one for a video. The match is paused meanwhile.
class MisteryBoxReplayPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void CloseButton_OnClick() override;
    using GUIPopup::Hide;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

private:
    void WatchButton_OnClick();

    // Template values
    Ref<GUIButton> watchButton;
    Ref<SkeletonAnimation> box;

    bool isWaitingForVideo = false, isEarned = false, isAnswered = false;
    PauseHold pause;

    REFLECT(MisteryBoxReplayPopup, watchButton, box)
};
