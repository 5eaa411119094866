#pragma once

#include "engine/Component.h"

class FlatTextMesh;
class ProgressBar;
class SkeletonAnimation;

// How long the player still has in an online duel. It is there while it is his turn; the level moves it.
class TurnTimer : public Component
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;

    void SetFill(float value, bool immediately); // 1: the whole time
    void ShowTimeLeft(float seconds, bool isShort); // while it is short, the clock ticks
    void Disappear();
    void Level_OnPlayerChanged(int32_t player);

private:
    void Appear(float seconds);

    // Template values
    Ref<ProgressBar> turnTimerProgressBar;
    Ref<FlatTextMesh> turnTimerLabel;
    Ref<SkeletonAnimation> timerAnimation, clockAnimation; // the frame, which carries the rest

    REFLECT(TurnTimer, turnTimerProgressBar, turnTimerLabel, timerAnimation, clockAnimation)
};
