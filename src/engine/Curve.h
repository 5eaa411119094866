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

    // A cubic Bézier curve from (0, 0) to (1, 1) with the control points (x1, y1) and (x2, y2).
    static Curve Bezier(float x1, float y1, float x2, float y2);

    float Evaluate(float time) const;
    bool IsEmpty() const { return keys.empty(); }
    const std::vector<Keyframe>& Keys() const { return keys; }
    bool operator==(const Curve&) const = default;

private:
    std::vector<Keyframe> keys; // sorted by time
};
