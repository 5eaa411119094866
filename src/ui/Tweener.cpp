#include "ui/Tweener.h"

#include "engine/Clock.h"

#include <algorithm>
#include <cmath>
#include <numbers>

REFLECT_FIELDS(Tweener, method, style, animationCurve, useCurve, ignoreTimeScale, duration, scaleDuration,
               steeperCurves, invokeWhenFinished, shouldSetBeginStateAtStart, notUsedForScreenAnimatingCondition)

void Tweener::OnCreate()
{
    if (shouldSetBeginStateAtStart)
        SetBeginStateImmediately();
    SetEnabled(false);
}

std::string Tweener::TargetName() const { return Owner()->Name(); }

void Tweener::AddOnFinishedDelegate(const TweenCallback& callback)
{
    if (callback.IsAlive())
        OnFinished += callback;
}

void Tweener::RemoveOnFinishedDelegate(const TweenCallback& callback) { OnFinished -= callback; }

void Tweener::SetOnFinishedDelegate(const TweenCallback& callback)
{
    OnFinished.Clear();
    AddOnFinishedDelegate(callback);
}

// ---- Running ----

bool Tweener::IsBeginStateSet() const { return !IsRun() && factor < TWEEN_FACTOR_EPSILON; }
bool Tweener::IsEndStateSet() const { return !IsRun() && factor > 1 - TWEEN_FACTOR_EPSILON; }

void Tweener::SetBeginState(float newDelay, const TweenCallback& callback) { Run(true, newDelay, callback); }
void Tweener::SetEndState(float newDelay, const TweenCallback& callback) { Run(false, newDelay, callback); }

void Tweener::Run(bool toBegin, float newDelay, const TweenCallback& callback)
{
    if (!Owner()->IsActive())
    {
        toBegin ? SetBeginStateImmediately() : SetEndStateImmediately();
        SetEnabled(false); // a tween is still enabled if its object was never active
        callback(this);
        return;
    }
    SetDelay(newDelay);
    SetOnFinishedDelegate(callback);
    isReversed = toBegin;
    SetEnabled(true);
}

void Tweener::SetBeginStateImmediately()
{
    factor = 0;
    Sample(0, true);
}

void Tweener::SetEndStateImmediately()
{
    factor = 1;
    Sample(1, true);
}

void Tweener::Play(bool forward)
{
    isReversed = !forward;
    SetEnabled(true);
}

void Tweener::ResetTween(bool isFinished)
{
    factor = isReversed ? 1 : 0;
    Sample(factor, isFinished);
}

void Tweener::SetDelay(float seconds)
{
    delay = seconds;
    started = false;
}

float Tweener::AmountPerDelta()
{
    constexpr float instantly = 10000;
    if (duration != cachedDuration || scaleDuration != cachedScaleDuration)
    {
        cachedDuration = duration;
        cachedScaleDuration = scaleDuration;
        const float length = duration * scaleDuration;
        amountPerDelta = length > 0 ? 1 / length : instantly;
    }
    return isReversed ? -amountPerDelta : amountPerDelta;
}

void Tweener::OnFrame()
{
    const double now = ignoreTimeScale ? Clock::UnscaledTime() : Clock::Time();
    if (!started)
    {
        started = true;
        startTime = now + delay;
    }
    if (now < startTime)
        return;

    const float oldFactor = factor;
    factor += (ignoreTimeScale ? Clock::UnscaledDeltaTime() : Clock::DeltaTime()) * AmountPerDelta();
    CallTimedCallbacks(oldFactor);

    if (style == Style::Once && (factor > 1 || factor < 0))
        Finish();
    else
    {
        KeepWithinEnds();
        Sample(factor, false);
    }
}

void Tweener::CallTimedCallbacks(float oldFactor)
{
    for (const TimedCallback& timed : std::vector(timedCallbacks)) // a callback may change the list
        if (oldFactor < timed.time && timed.time <= factor)
            timed.callback(this);
}

void Tweener::KeepWithinEnds()
{
    if (factor >= 0 && factor <= 1)
        return;
    if (style == Style::Loop)
        factor -= std::floor(factor);
    else if (style == Style::PingPong)
    {
        const float beyond = std::abs(factor) - std::floor(std::abs(factor));
        factor = factor > 1 ? 1 - beyond : beyond;
        amountPerDelta = -amountPerDelta;
    }
}

void Tweener::Finish()
{
    factor = std::clamp(factor, 0.0f, 1.0f);
    Sample(factor, true);
    SetEnabled(false);
    OnFinished(this);
    invokeWhenFinished.Call();
}

// ---- Shaping ----

static float EaseInOut(float value, bool isSteeper)
{
    constexpr float fullTurn = 2 * std::numbers::pi_v<float>;
    value -= std::sin(value * fullTurn) / fullTurn;
    if (!isSteeper)
        return value;
    const float fromMiddle = value * 2 - 1;
    const float side = fromMiddle < 0 ? -1.0f : 1.0f;
    const float left = 1 - side * fromMiddle;
    return side * (1 - left * left) * 0.5f + 0.5f;
}

static float Ease(Method method, float value, bool isSteeper)
{
    constexpr float quarterTurn = std::numbers::pi_v<float> / 2;
    switch (method)
    {
    case Method::EaseIn: value = 1 - std::sin((1 - value) * quarterTurn); return isSteeper ? value * value : value;
    case Method::EaseOut:
        value = std::sin(value * quarterTurn);
        return isSteeper ? 1 - (1 - value) * (1 - value) : value;
    case Method::EaseInOut: return EaseInOut(value, isSteeper);
    default: return value;
    }
}

void Tweener::Sample(float value, bool isFinished)
{
    value = Ease(method, std::clamp(value, 0.0f, 1.0f), steeperCurves);
    if (useCurve && !animationCurve.IsEmpty())
        value = animationCurve.Evaluate(value);
    TweenUpdateRuntime(value, isFinished);
}

// ---- Timed callbacks ----

void Tweener::AddTimedCallback(const std::string& key, float time, const TweenCallback& callback)
{
    const auto hasKey = [&key](const TimedCallback& timed) { return timed.key == key; };
    if (!key.empty() && callback.IsAlive() && std::none_of(timedCallbacks.begin(), timedCallbacks.end(), hasKey))
        timedCallbacks.push_back({key, time, callback});
}

void Tweener::RemoveTimedCallback(const std::string& key)
{
    std::erase_if(timedCallbacks, [&key](const TimedCallback& timed) { return timed.key == key; });
}

void Tweener::RunWaitTimer(float waitTime, Action<> action)
{
    waitAndDoCallback = std::move(action);
    waitTimer = WaitAndDo(waitTime);
}

void Tweener::ResetWaitTimer()
{
    waitAndDoCallback = nullptr;
    waitTimer.Stop();
}

Routine Tweener::WaitAndDo(float waitTime)
{
    co_await Seconds(waitTime);
    waitAndDoCallback();
}
