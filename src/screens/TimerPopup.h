#pragma once

#include "ui/GUIPopup.h"

class FlatTextMesh;

// Counts down from three before a bird hunt begins, or goes on after a pause.
class TimerPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnFrame() override;

    using GUIPopup::Hide;
    using GUIPopup::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

private:
    void ShowSecond(int32_t secondsLeft);

    Ref<FlatTextMesh> timerSprite; // template value

    int32_t shown = 0;

    REFLECT(TimerPopup, timerSprite)
};
