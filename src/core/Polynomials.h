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
    // Real roots of ax³ + bx² + cx + d. A double root beside a greater single one is left out.
    static std::vector<float> Solutions(float a, float b, float c, float d);
};

class QuadraticFunction
{
public:
    // Roots of x⁴ + bx³ + cx² + dx + e; not-a-number in place of complex ones. The first number counts as 1.
    static std::array<float, 4> Solutions(float a, float b, float c, float d, float e);
};
