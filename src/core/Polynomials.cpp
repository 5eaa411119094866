/*
 * Evaluates cubic Bézier curves and solves equations of degree three and four in closed form. The
 * solver for degree four gets a helper value from the cubic one.
 */
#include "core/Polynomials.h"

Vector3 QuadraticBezier::CalculateBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
{
    const float u = 1 - t;
    return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}

// Needs a nonzero a, by which it divides. For 1, -6, 11, -6, q is 1/3 and r is 0, so the cosine
// branch returns 1, 3, 2: the roots aren't sorted.
std::vector<float> CubicFunction::Solutions(float a, float b, float c, float d)
{
    b /= a;
    c /= a;
    d /= a;
    const float q = (b * b - 3 * c) / 9, r = (2 * b * b * b - 9 * b * c + 27 * d) / 54;
    const float cubedQ = q * q * q;
    if (cubedQ > r * r)
    {
        constexpr float third = 2.0943952f; // of a full turn, in radians
        const float angle = std::acos(r / std::sqrt(cubedQ)) / 3, size = -2 * std::sqrt(q);
        return {size * std::cos(angle) - b / 3, size * std::cos(angle + third) - b / 3,
                size * std::cos(angle - third) - b / 3};
    }
    // The sign is opposite to that of r, so two magnitudes are added and no digits cancel out. For
    // x³ - 8, r is -4 and first is 2.
    const float first = (r < 0 ? 1.0f : -1.0f) * std::cbrt(std::abs(r) + std::sqrt(r * r - cubedQ));
    const float second = first == 0 ? 0 : q / first;
    std::vector<float> roots{first + second - b / 3};
    if (first > 0 && first == second)
        roots.push_back(-first - b / 3);
    return roots;
}

// Ferrari's method.
std::array<float, 4> QuadraticFunction::Solutions(float, float b, float c, float d, float e)
{
    const float p = b * b * b / 8 - b * c / 2 + d;
    if (p == 0)
    {
        const float spread = std::sqrt(c * c - 4 * e);
        const float first = std::sqrt((-c + spread) / 2), second = std::sqrt((-c - spread) / 2);
        return {first, -first, second, -second};
    }
    // For b = -7, c = 14, d = -8, e = 0, y is 2 and r is 0.5, which gives the roots 4, 0, 2, 1.
    const float y = CubicFunction::Solutions(1, -c, b * d - 4 * e, -(d * d + (b * b - 4 * c) * e)).front();
    const float r = std::sqrt(b * b / 4 - c + y);
    const float first = std::sqrt(b * b / 2 - c - y - 2 * p / r), second = std::sqrt(b * b / 2 - c - y + 2 * p / r);
    return {(-b / 2 + r + first) / 2, (-b / 2 + r - first) / 2, (-b / 2 - r + second) / 2, (-b / 2 - r - second) / 2};
}
