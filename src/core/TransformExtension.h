#pragma once

#include "engine/Curve.h"

#include <string>

class Transform;

class TransformExtension
{
public:
    static void SetLocalPositionX(Transform* transform, float x);
    static void SetLocalPositionY(Transform* transform, float y);
    static void SetLocalPositionZ(Transform* transform, float z);
    static void SetGlobalPositionX(Transform* transform, float x);
    static void SetGlobalPositionY(Transform* transform, float y);
    static void SetGlobalPositionZ(Transform* transform, float z);
    static std::string FullTransformName(const Transform* transform); // "/Root/Panel/Button"
};

// Converts and adds 2D and 3D vectors. A sum or difference has the type of its first parameter.
class VectorExtension
{
public:
    static constexpr Vector2 ToVector2(Vector3 vector) { return vector.XY(); }
    static constexpr Vector3 ToVector3(Vector2 vector) { return vector; }
    static constexpr Vector3 Add(Vector3 one, Vector2 other) { return one + Vector3(other); } // z stays the same
    static constexpr Vector3 Sub(Vector3 one, Vector2 other) { return one - Vector3(other); }
    static constexpr Vector2 Add(Vector2 one, Vector3 other) { return one + other.XY(); }
    static constexpr Vector2 Sub(Vector2 one, Vector3 other) { return one - other.XY(); }
};

// Rounds positions to whole units.
class FlatRoundShiftExtentions
{
public:
    static Vector2 FloorVector(Vector2 vector);
    static Vector3 FloorVector(Vector3 vector);
    static Vector3 RoundVector(Vector3 vector); // halves are rounded to even numbers
    // The sum of the fractional parts of all local positions up to the root.
    static Vector2 RoundShift(const Transform* transform, bool includeSelf);
};

class AnimationCurveExtention
{
public:
    static float RoundTo(float x, float step); // to the nearest multiple of step
    static Curve RoundEdges(const Curve& curve, float startTime, float endTime, float yStep);
};
