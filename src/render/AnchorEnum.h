#pragma once

#include "engine/Maths.h"
#include "engine/Reflect.h"

// The point of a rectangle that lies at its object's position.
ENUM(AnchorEnum, LowerLeft, LowerCenter, LowerRight, MiddleLeft, MiddleCenter, MiddleRight, UpperLeft, UpperCenter,
     UpperRight)

inline Rect RectAt(AnchorEnum anchor, Vector2 size)
{
    const int32_t place = static_cast<int32_t>(anchor);
    return {-size.x * static_cast<float>(place % 3) / 2, -size.y * static_cast<float>(place / 3) / 2, size.x, size.y};
}
