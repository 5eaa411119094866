#include "ui/SizeHelper.h"

#include "ui/ScreenDimentions.h"

#include <algorithm>

constexpr float designLength = 1136, designBreadth = 640; // pixels; the longer side lies as the screen's does

Vector2 SizeHelper::Factors()
{
    const Vector2 size{static_cast<float>(ScreenDimentions::Width()), static_cast<float>(ScreenDimentions::Height())};
    return size.x > size.y ? Vector2{size.x / designLength, size.y / designBreadth}
                           : Vector2{size.x / designBreadth, size.y / designLength};
}

Vector3 SizeHelper::RecalculateByFactor(Vector3 baseValue, SizeFactor type)
{
    const auto [width, height] = Factors();
    const float larger = std::max(width, height), smaller = std::min(width, height);
    const auto scaled = [baseValue](float x, float y) { return Scaled(baseValue, {x, y, 1}); };
    switch (type)
    {
    case SizeFactor::One: return baseValue;
    case SizeFactor::MaxFactor: return scaled(larger, larger);
    case SizeFactor::MinFactor: return scaled(smaller, smaller);
    case SizeFactor::TwoFactor: return scaled(width, height);
    case SizeFactor::HeightFactor: return scaled(height, height);
    case SizeFactor::WidthFactor: return scaled(width, width);
    case SizeFactor::MirrorTwoFactor: return scaled(height, width);
    case SizeFactor::OnlyWidhtFactor: return scaled(width, 1);
    case SizeFactor::OnlyHeightFactor: return scaled(1, height);
    }
    return baseValue;
}
