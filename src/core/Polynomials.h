#pragma once

#include "engine/Maths.h"

#include <array>
#include <vector>

class QuadraticBezier
{
public:
    static Vector3 CalculateBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3);
};

class CubicFunction
{
public:
    // Real roots of ax³ + bx² + cx + d. A double root may be missing.
    static std::vector<float> Solutions(float a, float b, float c, float d);
};

class QuadraticFunction
{
public:
    // Roots of x⁴ + bx³ + cx² + dx + e (a is ignored), with not-a-number for complex ones. Wrong for roots that are
    // symmetric around a value other than 0, such as 0, 1, 2, 3.
    static std::array<float, 4> Solutions(float a, float b, float c, float d, float e);
};
