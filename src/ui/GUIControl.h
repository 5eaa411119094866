#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"

class Tweener;

// A piece of the interface that comes and goes: a screen, a popup, or a part of one. Showing it runs its tweens to
// their end and shows the controls in it, each after its own delay. Hiding runs them back from wherever they are.
class GUIControl : public Component
{
public:
    using WhenDone = Action<GUIControl*>; // gets none if the control was destroyed meanwhile

    struct ShowableObject
    {
        float showDelay = 0, showDelayVariance = 0; // seconds; drawn anew each time, half of it earlier or later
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

    // All lead to the last form, which is the one to override; `using GUIPopup::Show;` keeps the short ones beside it.
    // The end is told once nothing in the control moves any more, and also if it is switched off or destroyed half-way.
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
    virtual void HideControls(bool immediately, float delay, bool callInvokes); // without waiting for the end

    // Puts its parts in place for a view of this size, in interface units. Screens and popups get it before they are
    // shown and after each change of the window.
    virtual void Arrange(Vector2 /*viewSize*/) {}
    virtual void BackButtonPressed() {} // the device's back key, while it is on top

    bool IsShown() const;
    bool IsHidden() const; // a control without parts is both
    bool IsAnimating() const { return !IsHidden() && !IsShown(); }
    float ShowDuration() const; // seconds, without variances
    float HideDuration() const;

    void ActivateControl(); // with the objects of all its parts; starts no tween
    void DeactivateControl();
    void DeactivateObjectsToHide();

    // For those who build it
    void AddTween(Tweener* tween, float showDelay = 0, float hideDelay = 0);
    std::vector<TweenData>& TweensData() { return tweensData; }
    std::vector<ControlData>& ControlsData() { return controlsData; }
    bool NotUsedForScreenAnimatingCondition() const { return notUsedForScreenAnimatingCondition; }
    void SetNotUsedForScreenAnimatingCondition(bool value) { notUsedForScreenAnimatingCondition = value; }

    // Template values
    bool isAnimatingIgnoreTimeScale = true; // the end is told in a pause too
    std::vector<Ref<SceneObject>> deactivateOnHideObjects; // active from the beginning of a show to the end of a hide

protected:
    struct ActionWithInvokes
    {
        WhenDone onFinished;
        bool callInvokes = true;
    };
    virtual Routine StartAnimation(ActionWithInvokes whenFinished); // waits for the end and tells it
    virtual void ShowTweenData(bool immediately, float delay);
    virtual void HideTweenData(bool immediately, float delay);

private:
    template <class IsDone>
    bool AreAllParts(const IsDone& isDone) const;

    // Template values
    std::vector<TweenData> tweensData;
    std::vector<ControlData> controlsData;
    bool notUsedForScreenAnimatingCondition = false; // whoever holds it doesn't wait for it: it may never rest

    REFLECT_IN_SOURCE(GUIControl)
};
