#pragma once

#include "ui/GUIControl.h"
#include "ui/TweenScale.h"

// Bounces when it is shown, to attract attention: once, or again and again with loopBounce.
class GUIBounceControl : public GUIControl
{
public:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    using GUIControl::Hide;
    using GUIControl::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

    void Play();
    void Stop(bool reset); // `reset` false: a running or planned bounce still plays
    void SetLoop(bool loop) { loopBounce = loop; }
    bool IsActive() const { return isActive; }
    TweenScale* BounceTween(); // made if there is none

    // Template values
    Ref<TweenScale> bounceTween;
    bool loopBounce = false;
    float startDelay = 0, middleDelay = 0; // seconds before the first bounce and between two
    bool randomMiddleDelay = false;
    float randomMiddleDelayPercent = 0;                     // middleDelay varies by up to this
    float duration = 0.8f;                                  // seconds of a bounce
    float bounceSessionTime = -1, bounceSessionDelay = -1; // seconds of bouncing, then of rest; -1: no rests

private:
    void BounceTween_OnFinished(ITweener*);
    float NextDelay();

    float sessionTime = 0; // seconds; below 0 while resting
    bool isActive = false;

    REFLECT(GUIBounceControl, bounceTween, loopBounce, startDelay, middleDelay, randomMiddleDelay,
            randomMiddleDelayPercent, duration, bounceSessionTime, bounceSessionDelay)
};
