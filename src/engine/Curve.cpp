#include "engine/Curve.h"

template <class Iterator>
static Iterator FirstAfter(Iterator begin, Iterator end, float time)
{
    return std::upper_bound(begin, end, time, [](float wanted, const Keyframe& key) { return wanted < key.time; });
}

// Keys with the same time keep their order: they form a step.
Curve::Curve(std::vector<Keyframe> unsortedKeys) : keys(std::move(unsortedKeys))
{
    for (auto key = keys.begin(); key != keys.end(); ++key)
        std::rotate(FirstAfter(keys.begin(), key, key->time), key, key + 1);
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue)
{
    const float slope = endTime > startTime ? (endValue - startValue) / (endTime - startTime) : 0;
    return Curve({{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}});
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue)
{
    return Curve({{startTime, startValue}, {endTime, endValue}});
}

Curve Curve::Bezier(float x1, float y1, float x2, float y2)
{
    constexpr int32_t pieces = 8;
    const auto at = [](float first, float second, float t) {
        return 3 * first * t * (1 - t) * (1 - t) + 3 * second * t * t * (1 - t) + t * t * t;
    };
    const auto slope = [](float first, float second, float t) {
        return 3 * first * (1 - t) * (1 - t) + 6 * (second - first) * t * (1 - t) + 3 * (1 - second) * t * t;
    };
    std::vector<Keyframe> points;
    for (int32_t i = 0; i <= pieces; i++)
    {
        constexpr float least = 1e-3f;
        const float t = static_cast<float>(i) / pieces;
        const float tangent = slope(y1, y2, t) / std::max(slope(x1, x2, t), least);
        points.push_back({at(x1, x2, t), at(y1, y2, t), tangent, tangent});
    }
    return Curve(std::move(points));
}

float Curve::Evaluate(float time) const
{
    if (keys.empty())
        return 0;

    const auto next = FirstAfter(keys.begin(), keys.end(), time);
    if (next == keys.begin())
        return keys.front().value;
    if (next == keys.end())
        return keys.back().value;
    return Hermite(next[-1], *next, time);
}
