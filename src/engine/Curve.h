#pragma once

#include "engine/Maths.h"

#include <vector>

class Curve
{
public:
    Curve() = default;
    explicit Curve(std::vector<Keyframe> keys);

    static Curve Linear(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);
    static Curve EaseInOut(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);

    float Evaluate(float time) const;
    bool IsEmpty() const { return keys.empty(); }
    const std::vector<Keyframe>& Keys() const { return keys; }
    bool operator==(const Curve&) const = default;

private:
    std::vector<Keyframe> keys; // by time
};
