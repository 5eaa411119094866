#include "ui/GUIBounceControl.h"

#include "engine/Clock.h"
#include "engine/Random.h"

TweenScale* GUIBounceControl::BounceTween()
{
    if (!bounceTween)
        bounceTween = Owner()->GetOrAdd<TweenScale>();
    return bounceTween;
}

void GUIBounceControl::OnEnable()
{
    if (isActive)
        BounceTween()->SetEnabled(true);
}

void GUIBounceControl::OnDisable()
{
    if (bounceTween)
        bounceTween->SetEnabled(false);
}

void GUIBounceControl::OnFrame()
{
    if (isActive)
        sessionTime += Clock::DeltaTime();
}

void GUIBounceControl::Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    GUIControl::Show(std::move(onFinished), immediately, delay, callInvokes);
    Play();
}

void GUIBounceControl::Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    GUIControl::Hide(std::move(onFinished), immediately, delay, callInvokes);
    Stop(immediately);
}

void GUIBounceControl::Play()
{
    sessionTime = 0;
    isActive = true;
    BounceTween()->duration = duration;
    BounceTween()->SetBeginStateImmediately();
    BounceTween()->SetEndState(startDelay, {this, &GUIBounceControl::BounceTween_OnFinished});
}

void GUIBounceControl::Stop(bool reset)
{
    isActive = false;
    if (!reset)
        return;
    BounceTween()->SetOnFinishedDelegate({});
    BounceTween()->SetBeginStateImmediately();
    BounceTween()->SetEnabled(false);
}

void GUIBounceControl::BounceTween_OnFinished(ITweener*)
{
    BounceTween()->SetOnFinishedDelegate({});
    isActive = isActive && loopBounce && Owner()->IsActive();
    if (!isActive)
        return;
    BounceTween()->SetBeginStateImmediately();
    BounceTween()->SetEndState(NextDelay(), {this, &GUIBounceControl::BounceTween_OnFinished});
}

float GUIBounceControl::NextDelay()
{
    float delay = middleDelay;
    if (randomMiddleDelay)
        delay += middleDelay * Random::Looks.Range(-randomMiddleDelayPercent, randomMiddleDelayPercent) / 100;
    if (bounceSessionTime <= 0 || sessionTime <= bounceSessionTime)
        return delay;
    sessionTime = -bounceSessionDelay;
    return delay + bounceSessionDelay;
}
