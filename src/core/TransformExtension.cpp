#include "core/TransformExtension.h"

#include "engine/SceneObject.h"

static void SetLocal(Transform* transform, float Vector3::* axis, float value)
{
    Vector3 position = transform->LocalPosition();
    position.*axis = value;
    transform->SetLocalPosition(position);
}

static void SetGlobal(Transform* transform, float Vector3::* axis, float value)
{
    Vector3 position = transform->Position();
    position.*axis = value;
    transform->SetPosition(position);
}

void TransformExtension::SetLocalPositionX(Transform* transform, float x) { SetLocal(transform, &Vector3::x, x); }
void TransformExtension::SetLocalPositionY(Transform* transform, float y) { SetLocal(transform, &Vector3::y, y); }
void TransformExtension::SetLocalPositionZ(Transform* transform, float z) { SetLocal(transform, &Vector3::z, z); }
void TransformExtension::SetGlobalPositionX(Transform* transform, float x) { SetGlobal(transform, &Vector3::x, x); }
void TransformExtension::SetGlobalPositionY(Transform* transform, float y) { SetGlobal(transform, &Vector3::y, y); }
void TransformExtension::SetGlobalPositionZ(Transform* transform, float z) { SetGlobal(transform, &Vector3::z, z); }

std::string TransformExtension::FullTransformName(const Transform* transform)
{
    return transform ? FullTransformName(transform->Parent()) + "/" + transform->Object()->Name() : "";
}

Vector2 FlatRoundShiftExtentions::FloorVector(Vector2 vector) { return {std::floor(vector.x), std::floor(vector.y)}; }

Vector3 FlatRoundShiftExtentions::FloorVector(Vector3 vector)
{
    return {std::floor(vector.x), std::floor(vector.y), std::floor(vector.z)};
}

Vector3 FlatRoundShiftExtentions::RoundVector(Vector3 vector)
{
    return {std::nearbyint(vector.x), std::nearbyint(vector.y), std::nearbyint(vector.z)};
}

Vector2 FlatRoundShiftExtentions::RoundShift(const Transform* transform, bool includeSelf)
{
    Vector2 shift;
    for (const Transform* at = includeSelf ? transform : transform->Parent(); at; at = at->Parent())
        shift += (at->LocalPosition() - FloorVector(at->LocalPosition())).XY();
    return shift;
}

float AnimationCurveExtention::RoundTo(float x, float step) { return std::nearbyint(x / step) * step; }

Curve AnimationCurveExtention::RoundEdges(const Curve& curve, float startTime, float endTime, float yStep)
{
    std::vector<Keyframe> keys = curve.Keys();
    if (keys.size() < 2)
        return curve;
    keys.front().time = startTime;
    keys.front().value = RoundTo(keys.front().value, yStep);
    keys.back().time = endTime;
    keys.back().value = RoundTo(keys.back().value, yStep);
    return Curve(std::move(keys));
}
