#pragma once

#include "ui/GUIControl.h"
#include "ui/TweenScale.h"

// Bounces again and again while it is shown, to be noticed. After a session of bounces it may rest for a while.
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
    void Stop(bool reset); // the present bounce ends first, unless it is reset
    void SetLoop(bool loop) { loopBounce = loop; }
    bool IsActive() const { return isActive; }
    TweenScale* BounceTween(); // made if there is none

    // Template values
    Ref<TweenScale> bounceTween;
    bool loopBounce = false;
    float startDelay = 0, middleDelay = 0; // seconds before the first bounce and between two
    bool randomMiddleDelay = false;
    float randomMiddleDelayPercent = 0;                     // to both sides
    float duration = 0.8f;                                  // seconds of a bounce
    float bounceSessionTime = -1, bounceSessionDelay = -1; // seconds; none without a time

private:
    void BounceTween_OnFinished(ITweener*);
    float NextDelay();

    float sessionTime = 0; // below 0 it rests
    bool isActive = false;

    REFLECT(GUIBounceControl, bounceTween, loopBounce, startDelay, middleDelay, randomMiddleDelay,
            randomMiddleDelayPercent, duration, bounceSessionTime, bounceSessionDelay)
};
