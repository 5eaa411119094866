#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"

class Tweener;

// A piece of the interface that can be shown and hidden: a screen, a popup, or a part of one. Showing it runs its
// tweens to their end and shows the controls in it, each after its own delay. Hiding does the reverse.
class GUIControl : public Component
{
public:
    using WhenDone = Action<GUIControl*>; // called with null if the control was destroyed meanwhile

    struct ShowableObject
    {
        float showDelay = 0, showDelayVariance = 0; // seconds; the delay varies randomly by up to half the variance
        float hideDelay = 0, hideDelayVariance = 0;

        REFLECT(ShowableObject, showDelay, showDelayVariance, hideDelay, hideDelayVariance)
    };
    struct TweenData : ShowableObject
    {
        Ref<Tweener> tween;
        float showDurationScale = 1, hideDurationScale = 1;

        REFLECT(TweenData, tween, showDurationScale, hideDurationScale)
    };
    struct ControlData : ShowableObject
    {
        Ref<GUIControl> control;

        REFLECT(ControlData, control)
    };

    // All overloads call the last one. Override that one, and write `using GUIControl::Show;` so that the short ones
    // stay usable. onFinished is called at the end of the animation, or when the control is deactivated or destroyed
    // before that.
    void Show(WhenDone onFinished = nullptr) { Show(std::move(onFinished), false, true); }
    void ShowImmediately() { Show(nullptr, true, true); }
    void Show(WhenDone onFinished, bool immediately, bool callInvokes)
    {
        Show(std::move(onFinished), immediately, 0, callInvokes);
    }
    virtual void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes);

    void Hide(WhenDone onFinished = nullptr) { Hide(std::move(onFinished), false, true); }
    void HideImmediately() { Hide(nullptr, true, true); }
    void Hide(WhenDone onFinished, bool immediately, bool callInvokes)
    {
        Hide(std::move(onFinished), immediately, 0, callInvokes);
    }
    virtual void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes);

    void HideControls() { HideControls(false, 0, true); }
    virtual void HideControls(bool immediately, float delay, bool callInvokes); // without a callback at the end

    // Places its parts for a view of this size, in interface pixels. Called for screens and popups before they are
    // shown and after each resize of the window.
    virtual void Arrange(Vector2 /*viewSize*/) {}
    virtual void BackButtonPressed() {} // called for the device's back key while the control is on top

    bool IsShown() const;
    bool IsHidden() const; // a control without parts is both shown and hidden
    bool IsAnimating() const { return !IsHidden() && !IsShown(); }
    float ShowDuration() const; // seconds, without variances
    float HideDuration() const;

    void ActivateControl(); // also activates the objects of its parts; starts no tween
    void DeactivateControl();
    void DeactivateObjectsToHide();

    // For the code that builds the control
    void AddTween(Tweener* tween, float showDelay = 0, float hideDelay = 0);
    std::vector<TweenData>& TweensData() { return tweensData; }
    std::vector<ControlData>& ControlsData() { return controlsData; }
    bool NotUsedForScreenAnimatingCondition() const { return notUsedForScreenAnimatingCondition; }
    void SetNotUsedForScreenAnimatingCondition(bool value) { notUsedForScreenAnimatingCondition = value; }

    // Template values
    bool isAnimatingIgnoreTimeScale = true; // true: onFinished is called even in a pause
    std::vector<Ref<SceneObject>> deactivateOnHideObjects; // active from the beginning of a show to the end of a hide

protected:
    struct ActionWithInvokes
    {
        WhenDone onFinished;
        bool callInvokes = true;
    };
    virtual Routine StartAnimation(ActionWithInvokes whenFinished); // waits for the end, then calls onFinished
    virtual void ShowTweenData(bool immediately, float delay);
    virtual void HideTweenData(bool immediately, float delay);

private:
    template <class IsDone>
    bool AreAllParts(const IsDone& isDone) const;

    // Template values
    std::vector<TweenData> tweensData;
    std::vector<ControlData> controlsData;
    bool notUsedForScreenAnimatingCondition = false; // true: its parent doesn't wait for its animation to end

    REFLECT_IN_SOURCE(GUIControl)
};
