#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Maths.h"

class FlatUIItem;

ENUM(ScrollDirection, Horizontal = 0, Vertical = 1, ByZ = 2)

// Content that a finger drags along one axis. It runs on when it is let go, springs back beyond its ends, and can come
// to rest at one of its children.
class FlatUIScrollView : public Component
{
public:
    static constexpr float SWIPE_THRESHOLD = 0.02f; // pixels before the content moves at all
    static constexpr float INPUT_CHANGE_APPLY_FACTOR = 0.5f, SWIPE_VELOCITY_FACTOR = 1;
    static constexpr float TIME_FACTOR_FOR_MOVE_CONTENT_INSIDE_LIMITS = 5; // share of the speed lost in a second
    static constexpr float TIME_FACTOR_FOR_MOVE_CONTENT_OUTSIDE_LIMITS = 30;
    static constexpr float VELOCITY_FOR_END_MOVE_CONTENT_INSIDE_LIMITS = 1; // below it the content stands
    static constexpr float VELOCITY_FOR_END_MOVE_CONTENT_OUTSIDE_LIMITS = 1;
    static constexpr float VELOCITY_FOR_END_MOVE_CONTENT_TO_ONE_OF_LIMITS = 5;

    void OnEnable() override;
    void OnDisable() override;
    virtual void Down();
    virtual void Up();
    virtual void OverUpdate();
    virtual float SwipeThreshold() const; // pixels that make a drag of a touch
    virtual Transform* GetChildForSnap(float offset) const; // the nearest active one
    virtual void FireOnContentPositionChangedEvent();
    virtual void FlatUIManager_OnScrollWheelChange(float steps);

    float ContentOffsetValue() const; // along the axis
    void SetContentOffsetValue(float value);
    void ScrollTo(float value);
    void ResetContentPosition() { ScrollTo(0); }
    void Stop();
    void SetBackgroundBtnEnabled(bool value); // whether a finger can drag it

    bool IsReachable() const; // nothing lies over it

    Event<> OnContentPositionChange;
    Event<Transform*> OnStartSnap, OnFinishedSnap;

    // Template values
    Ref<Transform> contentContainer;
    Ref<FlatUIItem> backgroundBtn; // what the finger drags
    ScrollDirection scrollDirection = ScrollDirection::Vertical;
    bool isInverse = false;
    bool isMapScroll = false; // a drag counts speedCoof times
    float speedCoof = 1;
    float contentLength = 1; // units that it can move
    float leftLimitFactor = 1, rightLimitFactor = 1; // how far it gives way beyond an end
    bool momentum = true;
    bool snap = false, snapFirstLast = false; // also at its ends
    float pageSize = -1; // above 0: the most that one swipe moves it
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
    float TouchContentPosition() const; // in the space that the content moves in, as large as the window shows it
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
