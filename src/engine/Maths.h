#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

// The y axis points up. Angles are in degrees unless a name says radians.

constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;
constexpr float degreesPerRadian = 180 / std::numbers::pi_v<float>;

template <class T>
constexpr T Lerp(const T& from, const T& to, float t)
{
    return from + (to - from) * t;
}

struct Vector2
{
    float x = 0, y = 0;

    constexpr Vector2 operator+(Vector2 v) const { return {x + v.x, y + v.y}; }
    constexpr Vector2 operator-(Vector2 v) const { return {x - v.x, y - v.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float k) const { return {x * k, y * k}; }
    constexpr Vector2 operator/(float k) const { return {x / k, y / k}; }
    constexpr Vector2& operator+=(Vector2 v) { return *this = *this + v; }
    constexpr Vector2& operator-=(Vector2 v) { return *this = *this - v; }
    constexpr Vector2& operator*=(float k) { return *this = *this * k; }
    constexpr bool operator==(const Vector2&) const = default;

    float Length() const { return std::sqrt(x * x + y * y); }
    constexpr float LengthSquared() const { return x * x + y * y; }
    Vector2 Normalized() const; // zero stays zero
    Vector2 Rotated(float degrees) const;
    float Angle() const { return std::atan2(y, x) * degreesPerRadian; }
};

constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

struct Vector3
{
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

    static constexpr Vector3 One() { return {1, 1, 1}; }

    constexpr Vector2 XY() const { return {x, y}; }
    constexpr Vector3 operator+(Vector3 v) const { return {x + v.x, y + v.y, z + v.z}; }
    constexpr Vector3 operator-(Vector3 v) const { return {x - v.x, y - v.y, z - v.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float k) const { return {x * k, y * k, z * k}; }
    constexpr Vector3 operator/(float k) const { return {x / k, y / k, z / k}; }
    constexpr Vector3& operator+=(Vector3 v) { return *this = *this + v; }
    constexpr Vector3& operator-=(Vector3 v) { return *this = *this - v; }
    constexpr Vector3& operator*=(float k) { return *this = *this * k; }
    constexpr bool operator==(const Vector3&) const = default;

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    Vector3 Normalized() const; // zero stays zero
};

constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vector3 Cross(Vector3 a, Vector3 b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
constexpr Vector3 Scaled(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline bool IsFinite(Vector3 v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }

struct Vector4
{
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Vector4&) const = default;
};

struct Quaternion
{
    float x = 0, y = 0, z = 0, w = 1;

    // Degrees about each axis, applied z first, then x, then y.
    static Quaternion FromEuler(Vector3 degrees);
    static Quaternion AboutZ(float degrees);

    // x in [-90, 90], y and z in [0, 360). FromEuler(ToEuler()) gives the same rotation.
    Vector3 ToEuler() const;

    constexpr Quaternion operator*(const Quaternion& q) const
    {
        return {w * q.x + x * q.w + y * q.z - z * q.y, w * q.y - x * q.z + y * q.w + z * q.x,
                w * q.z + x * q.y - y * q.x + z * q.w, w * q.w - x * q.x - y * q.y - z * q.z};
    }
    constexpr Vector3 operator*(Vector3 v) const
    {
        const Vector3 axis(x, y, z);
        const Vector3 side = Cross(axis, v) * 2;
        return v + side * w + Cross(axis, side);
    }
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
    constexpr bool operator==(const Quaternion&) const = default;
};

// Turns the shorter way round.
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t);

// An affine map: three axes and an origin.
struct Matrix
{
    Vector3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1}, origin;

    static constexpr Matrix From(Vector3 position, const Quaternion& q, Vector3 scale)
    {
        const float x = q.x * 2, y = q.y * 2, z = q.z * 2;
        const float xx = q.x * x, yy = q.y * y, zz = q.z * z;
        const float xy = q.x * y, xz = q.x * z, yz = q.y * z;
        const float wx = q.w * x, wy = q.w * y, wz = q.w * z;
        return {Vector3(1 - yy - zz, xy + wz, xz - wy) * scale.x, Vector3(xy - wz, 1 - xx - zz, yz + wx) * scale.y,
                Vector3(xz + wy, yz - wx, 1 - xx - yy) * scale.z, position};
    }

    constexpr Matrix operator*(const Matrix& m) const
    {
        return {Direction(m.right), Direction(m.up), Direction(m.forward), Point(m.origin)};
    }
    constexpr Vector3 Direction(Vector3 v) const { return right * v.x + up * v.y + forward * v.z; }
    constexpr Vector3 Point(Vector3 v) const { return Direction(v) + origin; }
    constexpr Vector2 Point(Vector2 v) const
    {
        return {right.x * v.x + up.x * v.y + origin.x, right.y * v.x + up.y * v.y + origin.y};
    }
    // Axes of length 0 (a scale of 0 is common in menus) come out as 0 and never as not-a-number.
    Matrix Inverse() const;
};

struct Color
{
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color White() { return {}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color FromHex(uint32_t rrggbb, float alpha = 1)
    {
        return {static_cast<float>(rrggbb >> 16 & 255) / 255, static_cast<float>(rrggbb >> 8 & 255) / 255,
                static_cast<float>(rrggbb & 255) / 255, alpha};
    }

    constexpr Color operator+(Color c) const { return {r + c.r, g + c.g, b + c.b, a + c.a}; }
    constexpr Color operator-(Color c) const { return {r - c.r, g - c.g, b - c.b, a - c.a}; }
    constexpr Color operator*(float k) const { return {r * k, g * k, b * k, a * k}; }
    constexpr Color operator*(Color c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr bool operator==(const Color&) const = default;
};

struct Rect
{
    float x = 0, y = 0, width = 0, height = 0; // x and y are the lower left corner

    constexpr float MaxX() const { return x + width; }
    constexpr float MaxY() const { return y + height; }
    constexpr Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < MaxX() && p.y >= y && p.y < MaxY(); }
    constexpr bool operator==(const Rect&) const = default;
};

// A box whose edges are parallel to the axes.
struct Bounds
{
    Vector3 centre, extents; // extents are half the size

    static constexpr Bounds FromMinMax(Vector3 min, Vector3 max) { return {(min + max) / 2, (max - min) / 2}; }

    constexpr Vector3 Min() const { return centre - extents; }
    constexpr Vector3 Max() const { return centre + extents; }
    constexpr Vector3 Size() const { return extents * 2; }
    Vector3 ClosestPoint(Vector3 p) const;
    void Encapsulate(Vector3 p);
    void Encapsulate(const Bounds& other);
    constexpr bool operator==(const Bounds&) const = default;
};

// A key of a Curve. Before its first key and after its last one, a curve keeps that key's value.
struct Keyframe
{
    float time = 0, value = 0, inTangent = 0, outTangent = 0;
    int tangentMode = 0; // read and written as JSON, but not used
    constexpr bool operator==(const Keyframe&) const = default;
};

float Hermite(const Keyframe& from, const Keyframe& to, float time);
float SmoothStep(float from, float to, float t); // t is clamped to [0, 1]
// The turn in (-180, 180] that leads from one angle to the other.
float DeltaAngle(float from, float to);
