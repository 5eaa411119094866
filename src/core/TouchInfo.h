#pragma once

#include "engine/Input.h"

ENUM(TouchMoveDirection, UP = 0, RIGHT = 1, DOWN = 2, LEFT = 3, OTHER = 4)

// The finger or mouse that TouchManager follows. Positions are window pixels from the bottom left.
class TouchInfo
{
public:
    static constexpr float MaxAlphaAngle = 0.7853982f; // 45 degrees in radians
    static constexpr float MaxSnapDelta = 0.70710677f; // sine of MaxAlphaAngle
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
    Vector2 delta; // previousPosition - position
    Vector2 position, previousPosition, startPosition;

    bool IsTap() const; // position is near startPosition
    bool IsStationary() const { return IsTap(); }
    TouchMoveDirection GetTouchMoveDirection() const;
    void UpdatePosition(Vector2 newPosition);
    static float GetDPI();
};
