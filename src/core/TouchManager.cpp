#include "core/TouchManager.h"

#include <algorithm>

REFLECT_FIELDS(TouchManager, touchStationaryDelta)

void TouchManager::OnFirstFrame() { TouchInfo::StationaryDelta = touchStationaryDelta; }

static const Touch* FindTouch(int32_t fingerId)
{
    const auto touches = Input::Touches();
    const auto found =
        std::find_if(touches.begin(), touches.end(), [=](const Touch& touch) { return touch.fingerId == fingerId; });
    return found == touches.end() ? nullptr : &*found;
}

// The left mouse button also counts as this finger.
constexpr int32_t mouseFinger = 0;

static bool WasMousePressed()
{
    const Touch* touch = FindTouch(mouseFinger);
    return Input::IsMouseButtonDown(0) && touch && touch->phase == TouchPhase::Began && !touch->isTaken;
}

void TouchManager::UpdateTouches()
{
    TouchManager* manager = Instance();
    const bool isMouseNew = !manager->mainTouchInfo && WasMousePressed();
    if (manager->mouseButtonIsDown || isMouseNew)
        manager->FollowMouse();
    else
        manager->FollowFingers();
    manager->FollowKeys();
}

void TouchManager::FollowMouse()
{
    const Vector2 position = Input::MousePosition();
    if (!mouseButtonIsDown)
    {
        mouseButtonIsDown = true;
        Begin({.fingerId = mouseFinger, .position = position});
    }
    else if (!Input::IsMouseButtonDown(0))
    {
        mouseButtonIsDown = false;
        mainTouchInfo->UpdatePosition(position);
        End();
        return;
    }

    mainTouchInfo->UpdatePosition(position);
    Report(mainTouchInfo->IsStationary() ? TouchPhase::Stationary : TouchPhase::Moved);
}

void TouchManager::FollowFingers()
{
    NoticeFourFingers();

    const Touch* followed = mainTouchInfo ? FindTouch(mainTouchInfo->id) : nullptr;
    // There is no main touch, or it has already ended, for example during a pause. The same finger may be down again.
    if (!followed || followed->phase == TouchPhase::Began || followed->isTaken)
    {
        if (mainTouchInfo)
            End();
        followed = nullptr;
        for (const Touch& touch : Input::Touches())
            if (touch.phase == TouchPhase::Began && !touch.isTaken)
                followed = &touch; // the last new touch counts
        if (followed)
            Begin(*followed);
        return;
    }

    mainTouchInfo->UpdatePosition(followed->position);
    if (followed->phase == TouchPhase::Ended)
        End();
    else // a cancelled touch is missing in the next frame, and is ended then
        Report(followed->phase == TouchPhase::Moved ? TouchPhase::Moved : TouchPhase::Stationary);
}

void TouchManager::NoticeFourFingers()
{
    const bool areFour = Input::Touches().size() == 4;
    if (areFour && !quadraTouchFired && QuadraTouchEvent.HasSubscribers())
        QuadraTouchEvent();
    quadraTouchFired = areFour;
}

void TouchManager::FollowKeys()
{
    struct Arrow
    {
        Key key;
        const Event<>& event;
    };
    for (const auto& [key, event] : {Arrow{Key::Up, MoveUpEvent}, Arrow{Key::Down, MoveDownEvent},
                                     Arrow{Key::Left, MoveLeftEvent}, Arrow{Key::Right, MoveRightEvent}})
        if (Input::WasKeyPressed(key))
        {
            event();
            return;
        }
}

void TouchManager::Begin(const Touch& touch)
{
    mainTouchInfo.emplace(touch);
    TouchBeganEvent(&*mainTouchInfo);
}

void TouchManager::Report(TouchPhase phase)
{
    mainTouchInfo->phase = phase;
    (phase == TouchPhase::Moved ? TouchMoveEvent : TouchHoldEvent)(&*mainTouchInfo);
}

void TouchManager::End()
{
    mainTouchInfo->phase = TouchPhase::Ended;
    TouchEndedEvent(&*mainTouchInfo);
    mainTouchInfo.reset();
}
