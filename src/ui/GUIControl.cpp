/*
 * Moves a control's tweens, and the controls nested in it, to their shown or hidden end and
 * reports when they get there. Show and Hide start the parts with delays that add up from level to
 * level, then leave the waiting to StartAnimation, which polls IsAnimating. Nested controls get no
 * callback; their parent learns of their progress by asking IsShown and IsHidden down the tree.
 * The tree must therefore have no cycles.
 */
#include "ui/GUIControl.h"

#include "core/CustomDebug.h"
#include "core/Scheduler.h"
#include "engine/Random.h"
#include "ui/Tweener.h"

#include <algorithm>

REFLECT_FIELDS(GUIControl, tweensData, controlsData, notUsedForScreenAnimatingCondition, isAnimatingIgnoreTimeScale,
               deactivateOnHideObjects)

static float Jitter(float variance) { return Random::Looks.Range(-variance / 2, variance / 2); }

// ---- Showing ----

void GUIControl::Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    // Comes before the test of IsActive, so that only the caller or an inactive parent can make
    // the show immediate.
    Owner()->SetActive(true);
    for (const Ref<SceneObject>& object : deactivateOnHideObjects)
        if (object)
            object->SetActive(true);
    immediately = immediately || !Owner()->IsActive(); // nothing moves below an inactive object

    ShowTweenData(immediately, delay);
    // With a showDelay of 0.2, a variance of 0.1 and an outer delay of 0.5, the child starts after
    // 0.65 to 0.75 s.
    for (const ControlData& data : controlsData)
        if (data.control)
            data.control->Show(nullptr, immediately, data.showDelay + Jitter(data.showDelayVariance) + delay,
                               callInvokes);

    // On an active object even an immediate show goes through the routine, whereas an immediate
    // Hide calls onFinished before it returns.
    if (Owner()->IsActive())
        StartAnimation({std::move(onFinished), callInvokes});
    else
        onFinished(this);
}

void GUIControl::ShowTweenData(bool immediately, float delay)
{
    for (const TweenData& data : tweensData)
    {
        Tweener* tween = data.tween;
        if (!tween)
            continue;
        if (immediately)
        {
            tween->SetEndStateImmediately();
            tween->SetEnabled(false);
            continue;
        }
        tween->scaleDuration = data.showDurationScale;
        // The part waits out its delay in its begin state, wherever an interrupted run had left
        // it. HideTweenData makes no such jump.
        tween->SetBeginStateImmediately();
        tween->SetEndState(data.showDelay + Jitter(data.showDelayVariance) + delay);
    }
}

// ---- Hiding ----

void GUIControl::Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    immediately = immediately || !Owner()->IsActive();

    // Has to come before StartAnimation: a control that is still shown counts as not animating,
    // and the routine would end its wait at once.
    HideControls(immediately, delay, callInvokes);
    if (!immediately)
    {
        StartAnimation({std::move(onFinished), callInvokes});
        return;
    }
    // The order differs from StartAnimation, where the callback comes first. The control's own
    // object stays active here.
    DeactivateObjectsToHide();
    onFinished(this);
}

void GUIControl::HideControls(bool immediately, float delay, bool callInvokes)
{
    HideTweenData(immediately, delay);
    for (const ControlData& data : controlsData)
        if (data.control)
            data.control->Hide(nullptr, immediately, data.hideDelay + Jitter(data.hideDelayVariance) + delay,
                               callInvokes);
        else
            CustomDebug::LogError(Owner()->Name() + ": Child control on GUIControl component not set!", Owner());
}

void GUIControl::HideTweenData(bool immediately, float delay)
{
    for (const TweenData& data : tweensData)
    {
        Tweener* tween = data.tween;
        if (!tween)
        {
            CustomDebug::LogError(Owner()->Name() + ": Tween on GUIControl component not set!", Owner());
            continue;
        }
        if (immediately)
        {
            tween->SetBeginStateImmediately();
            tween->SetEnabled(false);
            continue;
        }
        tween->scaleDuration = data.hideDurationScale;
        tween->SetBeginState(data.hideDelay + Jitter(data.hideDelayVariance) + delay);
    }
}

// ---- Waiting for the end ----

namespace
{
// Calls onFinished even if the control is deactivated or destroyed during its animation. Otherwise touches could stay
// locked, or the game paused.
class EndReport
{
public:
    EndReport(GUIControl* control, GUIControl::WhenDone onFinished)
        : control(control), onFinished(std::make_shared<GUIControl::WhenDone>(std::move(onFinished)))
    {
    }
    EndReport(const EndReport&) = delete;
    ~EndReport()
    {
        Scheduler* scheduler = *onFinished ? Scheduler::InstanceIfExist() : nullptr;
        if (scheduler)
            scheduler->CallMethodWithDelay(
                scheduler, [control = control, onFinished = onFinished] { (*onFinished)(control); }, 0);
    }

    void Tell() { (*onFinished)(control); }

private:
    Ref<GUIControl> control;
    // Shared, because the lambda given to the scheduler outlives this object.
    std::shared_ptr<GUIControl::WhenDone> onFinished;
};
} // namespace

Routine GUIControl::StartAnimation(ActionWithInvokes whenFinished)
{
    // Because of the polling, the callback can come about 0.1 s after the last part has stopped.
    constexpr float pollTime = 0.1f, vanishedScale = 0.01f;

    EndReport report(this, std::move(whenFinished.onFinished));
    while (IsAnimating())
        if (isAnimatingIgnoreTimeScale)
            co_await UnscaledSeconds(pollTime);
        else
            co_await Seconds(pollTime);

    // The callback may destroy this control or show it again, so both are checked before anything
    // is deactivated. A finished show normally stops here as well, as its parts aren't in their
    // begin state.
    const Ref self = this;
    report.Tell();
    if (!self || !IsHidden())
        co_return;
    DeactivateObjectsToHide();
    // Tweens can shrink the control to nothing, for example to a scale of 0.005; then its object
    // is switched off until the next Show.
    if (const Vector3 scale = GetTransform()->LocalScale(); scale.x < vanishedScale || scale.y < vanishedScale)
        Owner()->SetActive(false);
}

// ---- State ----

template <class IsDone>
bool GUIControl::AreAllParts(const IsDone& isDone) const
{
    // A tween on an inactive object, such as a closed page, can't run yet, so it isn't waited for.
    const auto isWaiting = [this](const Tweener& tween) { return Owner()->IsActive() && !tween.Owner()->IsActive(); };
    // Missing, excluded and waiting parts pass for both ends, so they can't hold up a show or a
    // hide.
    const auto isTweenDone = [&](const TweenData& data) {
        return !data.tween || data.tween->notUsedForScreenAnimatingCondition || isWaiting(*data.tween) ||
               isDone(*data.tween);
    };
    const auto isControlDone = [&](const ControlData& data) {
        return !data.control || data.control->notUsedForScreenAnimatingCondition || isDone(*data.control);
    };
    return std::all_of(tweensData.begin(), tweensData.end(), isTweenDone) &&
           std::all_of(controlsData.begin(), controlsData.end(), isControlDone);
}

namespace
{
struct AtEnd
{
    bool operator()(const Tweener& tween) const { return tween.IsEndStateSet(); }
    bool operator()(const GUIControl& control) const { return control.IsShown(); }
};
struct AtBegin
{
    bool operator()(const Tweener& tween) const { return tween.IsBeginStateSet(); }
    bool operator()(const GUIControl& control) const { return control.IsHidden(); }
};
} // namespace

bool GUIControl::IsShown() const { return AreAllParts(AtEnd()); }
bool GUIControl::IsHidden() const { return AreAllParts(AtBegin()); }

// The slowest part decides. A tween with delay 0.1, duration 0.3 and scale 2 takes 0.7 s, a child
// with delay 0.2 that needs 0.6 s takes 0.8 s, so the result is 0.8. Parts that StartAnimation
// doesn't wait for count, too.
float GUIControl::ShowDuration() const
{
    float longest = 0;
    for (const TweenData& data : tweensData)
        if (data.tween)
            longest = std::max(longest, data.showDelay + data.tween->duration * data.showDurationScale);
    for (const ControlData& data : controlsData)
        if (data.control)
            longest = std::max(longest, data.showDelay + data.control->ShowDuration());
    return longest;
}

float GUIControl::HideDuration() const
{
    float longest = 0;
    for (const TweenData& data : tweensData)
        if (data.tween)
            longest = std::max(longest, data.hideDelay + data.tween->duration * data.hideDurationScale);
    for (const ControlData& data : controlsData)
        if (data.control)
            longest = std::max(longest, data.hideDelay + data.control->HideDuration());
    return longest;
}

// ---- Parts ----

void GUIControl::ActivateControl()
{
    Owner()->SetActive(true);
    for (const TweenData& data : tweensData)
        if (data.tween)
            data.tween->Owner()->SetActive(true);
    for (const ControlData& data : controlsData)
        if (data.control)
            data.control->ActivateControl();
}

// Show doesn't undo this for tweens on other objects, unless deactivateOnHideObjects lists them;
// ActivateControl does.
void GUIControl::DeactivateControl()
{
    Owner()->SetActive(false);
    for (const TweenData& data : tweensData)
        if (data.tween)
            data.tween->Owner()->SetActive(false);
    for (const ControlData& data : controlsData)
        if (data.control)
            data.control->DeactivateControl();
}

void GUIControl::DeactivateObjectsToHide()
{
    for (const Ref<SceneObject>& object : deactivateOnHideObjects)
        if (object)
            object->SetActive(false);
}

void GUIControl::AddTween(Tweener* tween, float showDelay, float hideDelay)
{
    // Variances stay at 0 and duration scales at 1 unless changed through TweensData().
    TweenData data;
    data.tween = tween;
    data.showDelay = showDelay;
    data.hideDelay = hideDelay;
    tweensData.push_back(data);
}
