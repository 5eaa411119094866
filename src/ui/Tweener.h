#pragma once

#include "engine/Action.h"
#include "engine/Event.h"
#include "engine/Routine.h"
#include "engine/SceneObject.h"
#include "ui/ITweener.h"
#include "ui/IgnoreTimeScale.h"
#include "ui/InvokeData.h"

ENUM(Method, Linear = 0, EaseIn = 1, EaseOut = 2, EaseInOut = 3)
ENUM(Style, Once = 0, Loop = 1, PingPong = 2)

// Changes one property of an object from a begin value (factor 0) to an end value (factor 1), or back.
class Tweener : public IgnoreTimeScale, public ITweener, public ITweenerMini
{
public:
    static constexpr float TWEEN_FACTOR_EPSILON = 0.001f;

    // Template values
    Method method = Method::Linear;
    Style style = Style::Once;
    Curve animationCurve = Curve::Linear(); // shapes the progress after the easing
    bool useCurve = false;
    bool ignoreTimeScale = true;
    float duration = 1;      // seconds
    float scaleDuration = 1; // set by GUIControl for each show and hide
    bool steeperCurves = true;
    InvokeData invokeWhenFinished;
    bool shouldSetBeginStateAtStart = false;
    bool notUsedForScreenAnimatingCondition = false;

    void OnCreate() override;
    void OnFrame() override;

    std::string TargetName() const override;
    bool IsRun() const override { return IsEnabled(); }
    void AddOnFinishedDelegate(const TweenCallback& callback) override;
    void RemoveOnFinishedDelegate(const TweenCallback& callback) override;
    void SetOnFinishedDelegate(const TweenCallback& callback) override;

    // SetBeginState and SetEndState run from the present value. On an inactive object they set the state and call the
    // callback at once.
    bool IsBeginStateSet() const override;
    bool IsEndStateSet() const override;
    void SetBeginState(float delay = 0, const TweenCallback& callback = {}) override;
    void SetEndState(float delay = 0, const TweenCallback& callback = {}) override;
    void SetBeginStateImmediately() override;
    void SetEndStateImmediately() override;

    // invokeWhenFinished can call these by name, so that one tween starts the next.
    void SetBeginStateDefault() { SetBeginState(); }
    void SetEndStateDefault() { SetEndState(); }

    void Play(bool forward);
    void Reverse() { isReversed = !isReversed; }
    void ResetTween(bool isFinished = false); // back to the begin, or to the end if it is reversed
    void ResetScaleDuration() { scaleDuration = 1; }
    void SwitchOnCurve() { useCurve = true; }
    void SwitchOffCurve() { useCurve = false; }
    void Sample(float value, bool isFinished);

    float Factor() const { return factor; }
    bool IsReversed() const { return isReversed; }
    void SetIsReversed(bool value) { isReversed = value; }
    void SetDelay(float seconds);
    float AmountPerDelta(); // change of the factor per second

    // The callback is called when a forward run passes `time`, a value of the factor. If the key exists already, it
    // keeps its old callback.
    void AddTimedCallback(const std::string& key, float time, const TweenCallback& callback);
    void RemoveTimedCallback(const std::string& key);
    void ClearAllTimedCallbacks() { timedCallbacks.clear(); }

    void RunWaitTimer(float waitTime, Action<> action);
    void ResetWaitTimer();

    // Returns the object's tween of type T with its factor at 0; adds one if there is none.
    template <class T>
    static T* InitGO(SceneObject* object, float duration = 1)
    {
        T* tween = object->GetOrAdd<T>();
        tween->duration = duration;
        tween->factor = 0;
        return tween;
    }

protected:
    virtual void TweenUpdateRuntime(float value, bool isFinished) = 0;

private:
    void Run(bool toBegin, float newDelay, const TweenCallback& callback);
    void CallTimedCallbacks(float oldFactor);
    void KeepWithinEnds();
    void Finish();
    Routine WaitAndDo(float waitTime);

    struct TimedCallback
    {
        std::string key;
        float time;
        TweenCallback callback;
    };

    float cachedDuration = -1, cachedScaleDuration = -1; // the values from which amountPerDelta was computed
    float amountPerDelta = 1;
    float factor = 0;
    Event<ITweener*> OnFinished;
    std::vector<TimedCallback> timedCallbacks;
    bool started = false;
    double startTime = 0;
    float delay = 0;
    bool isReversed = false;
    Action<> waitAndDoCallback;
    Routine waitTimer;

    REFLECT_IN_SOURCE(Tweener)
    REFLECT_METHODS(Tweener, SetBeginStateDefault, SetEndStateDefault)
};
