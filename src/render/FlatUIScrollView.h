#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Maths.h"

class FlatUIItem;

ENUM(ScrollDirection, Horizontal = 0, Vertical = 1, ByZ = 2)

// Scrolls its content along one axis with a finger or the mouse wheel. The content slows down by itself, springs back
// from beyond an end, and can stop at one of its children ("snap").
class FlatUIScrollView : public Component
{
public:
    static constexpr float SWIPE_THRESHOLD = 0.02f; // units that a finger must move before the content follows
    static constexpr float INPUT_CHANGE_APPLY_FACTOR = 0.5f, SWIPE_VELOCITY_FACTOR = 1;
    static constexpr float TIME_FACTOR_FOR_MOVE_CONTENT_INSIDE_LIMITS = 5; // damping of the speed, per second
    static constexpr float TIME_FACTOR_FOR_MOVE_CONTENT_OUTSIDE_LIMITS = 30;
    static constexpr float VELOCITY_FOR_END_MOVE_CONTENT_INSIDE_LIMITS = 1; // below this speed the content stops
    static constexpr float VELOCITY_FOR_END_MOVE_CONTENT_OUTSIDE_LIMITS = 1;
    static constexpr float VELOCITY_FOR_END_MOVE_CONTENT_TO_ONE_OF_LIMITS = 5;

    void OnEnable() override;
    void OnDisable() override;
    virtual void Down();
    virtual void Up();
    virtual void OverUpdate();
    virtual float SwipeThreshold() const; // pixels; a touch that moves farther is a drag, not a click
    virtual Transform* GetChildForSnap(float offset) const; // the child to snap to when the content is at `offset`
    virtual void FireOnContentPositionChangedEvent();
    virtual void FlatUIManager_OnScrollWheelChange(float steps);

    float ContentOffsetValue() const; // along scrollDirection
    void SetContentOffsetValue(float value);
    void ScrollTo(float value);
    void ResetContentPosition() { ScrollTo(0); }
    virtual void Stop();
    void SetBackgroundBtnEnabled(bool value);

    bool IsReachable() const; // true: a touch at the view's centre would reach backgroundBtn

    Event<> OnContentPositionChange;
    Event<Transform*> OnStartSnap, OnFinishedSnap;

    // Template values
    Ref<Transform> contentContainer;
    Ref<FlatUIItem> backgroundBtn; // the item that receives the finger's touch
    ScrollDirection scrollDirection = ScrollDirection::Vertical;
    bool isInverse = false;
    bool isMapScroll = false; // true: the content moves speedCoof times as far as the finger
    float speedCoof = 1;
    float contentLength = 1; // units that the content can move
    float leftLimitFactor = 1, rightLimitFactor = 1; // larger: can be dragged farther beyond that end
    bool momentum = true;
    bool snap = false, snapFirstLast = false; // snap: a swipe stops at a child; snapFirstLast: even if it passes an end
    float pageSize = -1; // above 0: with `snap`, limits how far a swipe scrolls
    float scrollSpeed = 40, smoothTime = 0.1f;
    bool limitedMaxVelocity = false;
    float maxVelocity = 50;

private:
    enum class Motion
    {
        None,
        Dragged,
        Running,
        Snapping
    };

    float Axis(Vector3 vector) const;
    float LowLimit() const { return scrollDirection == ScrollDirection::Horizontal ? -contentLength : 0; }
    float HighLimit() const { return scrollDirection == ScrollDirection::Horizontal ? 0 : contentLength; }
    bool IsInside(float offset) const { return offset >= LowLimit() && offset <= HighLimit(); }
    float TouchContentPosition() const; // the finger's position, in the space of the content's parent
    float TouchScreenPosition() const;

    void MeasureSwipe(float change);
    void Drag();
    void StartSnap();
    float CalculateDestinationValue() const;
    void Run(float seconds);
    void SpringBack(float seconds);
    void Snap(float seconds);

    Motion motion = Motion::None;
    bool isMovingContent = false, isTapCleared = false;
    float downOffset = 0, downPosition = 0, downContentPosition = 0, lastContentPosition = 0;
    float swipeVelocity = 0, springVelocity = 0, timeSinceChange = 0;
    Ref<Transform> snapItem;
    float fromSnapValue = 0, toSnapValue = 0, snapVelocity = 0, startSnapVelocity = 0;

    REFLECT_IN_SOURCE(FlatUIScrollView)
};
