#include "engine/Curve.h"

template <class Iterator>
static Iterator FirstAfter(Iterator begin, Iterator end, float time)
{
    return std::upper_bound(begin, end, time, [](float wanted, const Keyframe& key) { return wanted < key.time; });
}

// Keys of one time keep their order: they make a step.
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
