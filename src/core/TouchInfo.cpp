#include "core/TouchInfo.h"

#include "engine/Screen.h"

bool TouchInfo::IsTap() const
{
    constexpr float inches = 0.2f, pixelsWithoutDpi = 32;
    const float reach = Screen::Dpi() > 0 ? inches * Screen::Dpi() : pixelsWithoutDpi;
    return (position - startPosition).Length() < reach;
}

TouchMoveDirection TouchInfo::GetTouchMoveDirection() const
{
    if (delta.Length() < StationaryDelta)
        return TouchMoveDirection::OTHER;
    const Vector2 back = delta.Normalized();
    if (std::abs(back.y) + MaxSnapDelta > 1 && std::abs(back.x) < MaxSnapDelta)
        return back.y > 0 ? TouchMoveDirection::DOWN : TouchMoveDirection::UP;
    if (std::abs(back.x) + MaxSnapDelta > 1 && std::abs(back.y) < MaxSnapDelta)
        return back.x > 0 ? TouchMoveDirection::LEFT : TouchMoveDirection::RIGHT;
    return TouchMoveDirection::OTHER;
}

void TouchInfo::UpdatePosition(Vector2 newPosition)
{
    previousPosition = position;
    position = newPosition;
    delta = previousPosition - position;
}

float TouchInfo::GetDPI()
{
    constexpr float usualDpi = 160;
    return Screen::Dpi() > 0 ? Screen::Dpi() : usualDpi;
}
