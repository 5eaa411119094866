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

// Between places on the screen and in the world.
class VectorExtension
{
public:
    static constexpr Vector2 ToVector2(Vector3 vector) { return vector.XY(); }
    static constexpr Vector3 ToVector3(Vector2 vector) { return vector; }
    static constexpr Vector3 Add(Vector3 one, Vector2 other) { return one + Vector3(other); } // as deep as before
    static constexpr Vector3 Sub(Vector3 one, Vector2 other) { return one - Vector3(other); }
    static constexpr Vector2 Add(Vector2 one, Vector3 other) { return one + other.XY(); }
    static constexpr Vector2 Sub(Vector2 one, Vector3 other) { return one - other.XY(); }
};

// For pictures that keep to whole pixels.
class FlatRoundShiftExtentions
{
public:
    static Vector2 FloorVector(Vector2 vector);
    static Vector3 FloorVector(Vector3 vector);
    static Vector3 RoundVector(Vector3 vector); // halves to even numbers
    static Vector2 RoundShift(const Transform* transform,
                              bool includeSelf); // what all places up to the root lack to whole ones
};

class AnimationCurveExtention
{
public:
    static float RoundTo(float x, float step); // to a multiple; halfway, to the even one
    static Curve RoundEdges(const Curve& curve, float startTime, float endTime, float yStep);
};
