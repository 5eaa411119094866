/*
 * Moves contentContainer along one axis through a single number, the content offset, which
 * normally lies between -contentLength and 0 for horizontal scrolling and between 0 and
 * contentLength otherwise. OverUpdate, called by the manager's input event, carries out the
 * present motion. Down starts a drag, Up turns it into a run or a snap, and the wheel starts a run
 * or adds to it. A run loses its speed and then springs back if the content lies beyond an end.
 */
#include "render/FlatUIScrollView.h"

#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Physics.h"
#include "render/FlatUIManager.h"

#include <algorithm>

REFLECT_FIELDS(FlatUIScrollView, contentContainer, backgroundBtn, scrollDirection, isInverse, isMapScroll, speedCoof,
               contentLength, leftLimitFactor, rightLimitFactor, momentum, snap, snapFirstLast, pageSize, scrollSpeed,
               smoothTime, limitedMaxVelocity, maxVelocity)

void FlatUIScrollView::OnEnable()
{
    if (backgroundBtn)
    {
        ListenWhileEnabled(backgroundBtn->OnDown, &FlatUIScrollView::Down);
        ListenWhileEnabled(backgroundBtn->OnUp, &FlatUIScrollView::Up);
    }
    ListenWhileEnabled(FlatUIManager::Instance()->OnInputUpdate, &FlatUIScrollView::OverUpdate);
    ListenWhileEnabled(FlatUIManager::Instance()->OnScrollWheelChange,
                       &FlatUIScrollView::FlatUIManager_OnScrollWheelChange);
}

void FlatUIScrollView::OnDisable() { Stop(); }

// ---- Position of the content ----

float FlatUIScrollView::Axis(Vector3 vector) const
{
    switch (scrollDirection)
    {
    case ScrollDirection::Horizontal: return vector.x;
    case ScrollDirection::ByZ: return vector.z;
    case ScrollDirection::Vertical: break;
    }
    return vector.y;
}

float FlatUIScrollView::ContentOffsetValue() const
{
    const float place = contentContainer ? Axis(contentContainer->LocalPosition()) : 0;
    return isInverse ? -place : place;
}

void FlatUIScrollView::SetContentOffsetValue(float value)
{
    if (!contentContainer)
        return;
    Vector3 place = contentContainer->LocalPosition();
    const float along = isInverse ? -value : value;
    if (scrollDirection == ScrollDirection::Horizontal)
        place.x = along;
    else
        (scrollDirection == ScrollDirection::Vertical ? place.y : place.z) = along;
    contentContainer->SetLocalPosition(place);
    FireOnContentPositionChangedEvent();
}

void FlatUIScrollView::FireOnContentPositionChangedEvent() { OnContentPositionChange(); }

void FlatUIScrollView::ScrollTo(float value)
{
    Stop();
    SetContentOffsetValue(value);
}

void FlatUIScrollView::Stop()
{
    motion = Motion::None;
    swipeVelocity = springVelocity = 0;
    snapItem = nullptr;
}

void FlatUIScrollView::SetBackgroundBtnEnabled(bool value)
{
    if (auto* collider = backgroundBtn ? backgroundBtn->Owner()->Get<Collider>() : nullptr)
        collider->SetEnabled(value);
}

// ---- The finger ----

float FlatUIScrollView::SwipeThreshold() const { return FlatUIManager::SwipeThreshold(); }

static Vector2 FingerOf(const FlatUIItem* item)
{
    // Uses the touch's present position; once the touch is no longer listed, the position stored
    // with the press serves instead.
    for (const Touch& touch : Input::Touches())
        if (touch.fingerId == item->PressingTouch().fingerId)
            return touch.position;
    return item->PressingTouch().position;
}

float FlatUIScrollView::TouchScreenPosition() const
{
    const Vector2 finger = FingerOf(backgroundBtn);
    return scrollDirection == ScrollDirection::Horizontal ? finger.x : finger.y;
}

float FlatUIScrollView::TouchContentPosition() const
{
    const Camera* camera = FlatUIManager::CameraFor(backgroundBtn);
    const Vector3 world = camera ? camera->ScreenToWorld(FingerOf(backgroundBtn)) : Vector3();
    // Measured in the parent's space because the content itself moves: in its own space, each
    // scroll step would change the finger's position.
    const Transform* space = contentContainer ? contentContainer->Parent() : nullptr;
    const Vector3 place = space ? space->ToLocal(world) : world;
    return scrollDirection == ScrollDirection::Horizontal ? place.x : place.y;
}

void FlatUIScrollView::Down()
{
    Stop();
    motion = Motion::Dragged;
    isMovingContent = isTapCleared = false;
    timeSinceChange = 0;
    downOffset = ContentOffsetValue();
    downPosition = TouchScreenPosition();
    downContentPosition = lastContentPosition = TouchContentPosition();
}

// Moves `value` back towards `limit`, by half the distance divided by `factor`.
static float PulledBack(float value, float limit, float factor)
{
    const float pulled = value - 0.5f * (value - limit) / factor;
    // A small factor would carry the value past the limit, so it stops there. For value 10 and
    // limit 8, factor 1 gives 9, factor 2 gives 9.5, and factor 0.25 would give 6 and so returns
    // 8.
    return (pulled - limit) * (value - limit) < 0 ? limit : pulled;
}

// Sets swipeVelocity, in units per fixed step. The finger's position may be updated less often than frames are drawn,
// so a single frame without movement doesn't set the speed to 0.
void FlatUIScrollView::MeasureSwipe(float change)
{
    // A finger held still for more than 1.5 times `longest` gets speed 0, so that lifting it then
    // doesn't send the content off.
    const float seconds = Clock::UnscaledDeltaTime(), longest = std::max(seconds, Clock::fixedStep);
    timeSinceChange += seconds;
    if (change != 0)
    {
        // The time counts as `longest` at most, so a pause before the movement doesn't lower the
        // speed. With a fixed step of 0.02 s, 0.3 units in 0.01 s give 0.3 * 0.02 / 0.01 = 0.6.
        swipeVelocity = change * Clock::fixedStep / std::clamp(timeSinceChange, 0.001f, longest);
        timeSinceChange = 0;
    }
    else if (timeSinceChange > 1.5f * longest)
        swipeVelocity = 0;
    if (limitedMaxVelocity)
        swipeVelocity = std::clamp(swipeVelocity, -maxVelocity, maxVelocity);
}

void FlatUIScrollView::Drag()
{
    const float contentPosition = TouchContentPosition();
    if (momentum)
        MeasureSwipe(contentPosition - lastContentPosition);
    lastContentPosition = contentPosition;

    // Happens once per drag, when the touch no longer counts as a click. backgroundBtn is left out
    // because its touch drives the drag.
    if (!isTapCleared && std::abs(TouchScreenPosition() - downPosition) > SwipeThreshold() && contentContainer)
    {
        isTapCleared = true;
        for (FlatUIItem* item : contentContainer->Object()->GetAllInChildren<FlatUIItem>())
            if (item != backgroundBtn)
                item->Exit();
    }
    float dragged = contentPosition - downContentPosition;
    if (isMapScroll)
        dragged *= speedCoof;
    if (!isMovingContent)
    {
        if (std::abs(dragged) <= SWIPE_THRESHOLD)
            return;
        isMovingContent = true;
        downOffset -= dragged; // so that the content doesn't jump when it starts to move
    }

    const float offset = ContentOffsetValue();
    float value = Lerp(offset, downOffset + dragged, INPUT_CHANGE_APPLY_FACTOR);
    if (!IsInside(value))
    {
        // The Lerp above and this pull balance out: with factor 1, a target 4 units past an end
        // holds the content 4/3 units past it.
        value = value < LowLimit() ? PulledBack(value, LowLimit(), leftLimitFactor)
                                   : PulledBack(value, HighLimit(), rightLimitFactor);
        // With speed 0, a release out here goes straight to SpringBack.
        swipeVelocity = 0;
    }
    SetContentOffsetValue(value);
}

void FlatUIScrollView::Up()
{
    // Stop(), for example through ScrollTo, may have ended the drag before the finger was lifted.
    if (motion != Motion::Dragged)
        return;
    swipeVelocity *= SWIPE_VELOCITY_FACTOR;
    motion = Motion::Running;
    if (snap && std::abs(TouchScreenPosition() - downPosition) > SwipeThreshold())
        StartSnap();
}

// ---- The mouse wheel ----

bool FlatUIScrollView::IsReachable() const
{
    const Camera* camera = FlatUIManager::CameraFor(backgroundBtn);
    const FlatUIManager* manager = FlatUIManager::Instance();
    return camera && manager->IsEnabledInputTouches() &&
           manager->ItemAt(camera->WorldToScreen(GetTransform()->Position())) == backgroundBtn;
}

void FlatUIScrollView::FlatUIManager_OnScrollWheelChange(float steps)
{
    constexpr float push = 17; // speed for each step of the wheel; scrolls by about 130 units
    if (motion == Motion::Dragged || !IsReachable())
        return;
    // A run keeps its speed, so steps of the wheel add up; a snap is dropped without
    // OnFinishedSnap.
    if (motion != Motion::Running)
        Stop();
    motion = Motion::Running;
    swipeVelocity += scrollDirection == ScrollDirection::Horizontal ? push * steps : -push * steps;
}

// ---- Motion ----

void FlatUIScrollView::OverUpdate()
{
    const float seconds = Clock::UnscaledDeltaTime();
    switch (motion)
    {
    case Motion::None: break;
    case Motion::Dragged: Drag(); break;
    case Motion::Snapping: Snap(seconds); break;
    case Motion::Running:
        // Beyond an end, the remaining speed is used up first; only then does the spring take
        // over.
        if (IsInside(ContentOffsetValue()) || swipeVelocity != 0)
            Run(seconds);
        else
            SpringBack(seconds);
        break;
    }
}

// The share of the speed left after a frame: 0.02 s with factor 5 keeps 0.9. The clamp stops a
// long frame from reversing the direction.
static float Kept(float seconds, float factor) { return 1 - std::clamp(seconds * factor, 0.0f, 1.0f); }

void FlatUIScrollView::Run(float seconds)
{
    const bool isInside = IsInside(ContentOffsetValue());
    SetContentOffsetValue(ContentOffsetValue() + swipeVelocity * seconds * scrollSpeed);
    swipeVelocity *= Kept(seconds, isInside ? TIME_FACTOR_FOR_MOVE_CONTENT_INSIDE_LIMITS
                                            : TIME_FACTOR_FOR_MOVE_CONTENT_OUTSIDE_LIMITS);
    const float least =
        isInside ? VELOCITY_FOR_END_MOVE_CONTENT_INSIDE_LIMITS : VELOCITY_FOR_END_MOVE_CONTENT_OUTSIDE_LIMITS;
    if (std::abs(swipeVelocity) >= least)
        return;
    // Beyond an end, the motion stays Running with speed 0, which makes OverUpdate call SpringBack
    // next.
    swipeVelocity = 0;
    if (IsInside(ContentOffsetValue()))
        motion = Motion::None;
}

// A critically damped spring: the content returns to the end without swinging.
void FlatUIScrollView::SpringBack(float seconds)
{
    const float offset = ContentOffsetValue(), limit = offset < LowLimit() ? LowLimit() : HighLimit();
    // Solves the spring exactly for the time step, so long frames stay stable; smoothTime must not
    // be 0. With 0.1 the stiffness is 20, and content at rest 1 unit out is 0.94 units out after
    // 0.02 s.
    const float stiffness = 2 / smoothTime, decay = std::exp(-stiffness * seconds), away = offset - limit;
    const float pull = (springVelocity + stiffness * away) * seconds;
    springVelocity = (springVelocity - stiffness * pull) * decay;
    SetContentOffsetValue(limit + (away + pull) * decay);
    if (std::abs(springVelocity) >= VELOCITY_FOR_END_MOVE_CONTENT_TO_ONE_OF_LIMITS)
        return;
    SetContentOffsetValue(limit);
    motion = Motion::None;
    if (snap && snapFirstLast)
        OnFinishedSnap(GetChildForSnap(limit));
}

// ---- Snapping to a child ----

Transform* FlatUIScrollView::GetChildForSnap(float offset) const
{
    // For offset -290, a child at 300 is |300 - 290| = 10 away and one at 200 is 90 away. Equal
    // distances keep the earlier child; null means that no child is active.
    Transform* nearest = nullptr;
    const auto distance = [&](const Transform* child) { return std::abs(Axis(child->LocalPosition()) + offset); };
    for (Transform* child = contentContainer ? contentContainer->FirstChild() : nullptr; child;
         child = child->NextSibling())
        if (child->Object()->IsActive() && (!nearest || distance(child) < distance(nearest)))
            nearest = child;
    return nearest;
}

// The offset to which the swipe's speed carries the content, limited by pageSize.
float FlatUIScrollView::CalculateDestinationValue() const
{
    // With a time of 0, the speed would never fall and the loop wouldn't end.
    const float seconds = std::max(Clock::UnscaledDeltaTime(), 0.001f);
    float offset = ContentOffsetValue();
    for (float velocity = swipeVelocity; std::abs(velocity) >= VELOCITY_FOR_END_MOVE_CONTENT_INSIDE_LIMITS;
         velocity *= Kept(seconds, TIME_FACTOR_FOR_MOVE_CONTENT_INSIDE_LIMITS))
    {
        const float next = offset + velocity * seconds * scrollSpeed;
        // Leaves out the step that would pass the page or an end. Speed 10 with frames of 0.02 s
        // and scrollSpeed 40 gives steps of 8 and 7.2; from downOffset 0 with pageSize 10, the
        // result is 8.
        if (pageSize > 0 && (std::abs(next - downOffset) > pageSize || !IsInside(next)))
            break;
        offset = next;
    }
    return offset;
}

void FlatUIScrollView::StartSnap()
{
    const float destination = CalculateDestinationValue();
    // The motion stays Running, so the swipe carries the content past the end and it springs back.
    if (!IsInside(destination) && !snapFirstLast)
        return;
    snapItem = GetChildForSnap(destination);
    if (!snapItem)
        return;
    motion = Motion::Snapping;
    // At least 1 because Snap divides by it.
    startSnapVelocity = snapVelocity = std::max(std::abs(swipeVelocity), 1.0f);
    fromSnapValue = ContentOffsetValue();
    toSnapValue = -Axis(snapItem->LocalPosition());
    OnStartSnap(snapItem);
}

void FlatUIScrollView::Snap(float seconds)
{
    snapVelocity *= Kept(seconds, TIME_FACTOR_FOR_MOVE_CONTENT_INSIDE_LIMITS);
    if (snapVelocity < VELOCITY_FOR_END_MOVE_CONTENT_INSIDE_LIMITS)
        snapVelocity = 0;
    // Progress is the share of the speed already lost, so the content slows down towards the
    // child: from 10 down to 4, it is 0.6. The speed of 0 set above makes it exactly 1 at the end.
    const float progress = std::clamp(1 - snapVelocity / startSnapVelocity, 0.0f, 1.0f);
    SetContentOffsetValue(Lerp(fromSnapValue, toSnapValue, progress));
    if (progress < 1)
        return;
    // Stop() clears snapItem, and it runs before the event so that a listener can start a new
    // motion.
    Transform* reached = snapItem;
    Stop();
    OnFinishedSnap(reached);
}
