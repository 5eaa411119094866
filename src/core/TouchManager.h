#pragma once

#include "core/SingletonComponent.h"
#include "core/TouchInfo.h"
#include "engine/Event.h"

#include <optional>

// Follows one pointer, the main touch: the mouse while its button is down, otherwise a finger. It ignores touches that
// the interface uses, and any others that begin while the main touch lasts.
class TouchManager : public SingletonComponent<TouchManager>
{
public:
    static inline Event<TouchInfo*> TouchBeganEvent, TouchEndedEvent, TouchMoveEvent, TouchHoldEvent;
    static inline Event<> MoveRightEvent, MoveLeftEvent, MoveUpEvent, MoveDownEvent; // arrow keys
    static inline Event<> QuadraTouchEvent; // four fingers are down

    static void UpdateTouches(); // called each frame while the game isn't paused

    void OnFirstFrame() override;

private:
    void FollowMouse();
    void FollowFingers();
    void NoticeFourFingers();
    void FollowKeys();

    void Begin(const Touch& touch);
    void Report(TouchPhase phase); // moved or held
    void End();

    float touchStationaryDelta = 0; // pixels

    std::optional<TouchInfo> mainTouchInfo;
    bool mouseButtonIsDown = false, quadraTouchFired = false;

    REFLECT_IN_SOURCE(TouchManager)
};
