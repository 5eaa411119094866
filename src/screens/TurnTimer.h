#pragma once

#include "engine/Component.h"

class FlatTextMesh;
class ProgressBar;
class SkeletonAnimation;

// Shows the time left for the player's turn in an online duel. Visible only during that turn.
class TurnTimer : public Component
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;

    void SetFill(float value, bool immediately); // 1: the whole time
    void ShowTimeLeft(float seconds, bool isShort); // isShort: little time is left, so the clock ticks
    void Disappear();
    void Level_OnPlayerChanged(int32_t player);

private:
    void Appear(float seconds);

    // Template values
    Ref<ProgressBar> turnTimerProgressBar;
    Ref<FlatTextMesh> turnTimerLabel;
    Ref<SkeletonAnimation> timerAnimation, clockAnimation; // timerAnimation: the frame, which carries the other parts

    REFLECT(TurnTimer, turnTimerProgressBar, turnTimerLabel, timerAnimation, clockAnimation)
};
