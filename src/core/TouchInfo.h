#pragma once

#include "engine/Input.h"

ENUM(TouchMoveDirection, UP = 0, RIGHT = 1, DOWN = 2, LEFT = 3, OTHER = 4)

// The one pointer that the game follows. Positions are window pixels from the bottom left.
class TouchInfo
{
public:
    static constexpr float MaxAlphaAngle = 0.7853982f; // radians: half of what lies between two directions
    static constexpr float MaxSnapDelta = 0.70710677f; // its sine
    static inline float StationaryDelta = 0;           // pixels; a shorter move has no direction

    explicit TouchInfo(const Touch& touch)
        : id(touch.fingerId),
          phase(touch.phase),
          position(touch.position),
          previousPosition(touch.position),
          startPosition(touch.position)
    {
    }

    int32_t id;
    TouchPhase phase;
    Vector2 delta; // from the position back to the previous one
    Vector2 position, previousPosition, startPosition;

    bool IsTap() const; // still near its start
    bool IsStationary() const { return IsTap(); }
    TouchMoveDirection GetTouchMoveDirection() const;
    void UpdatePosition(Vector2 newPosition);
    static float GetDPI();
};
