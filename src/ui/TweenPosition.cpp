#include "ui/TweenPosition.h"

#include "render/FlatSystem.h"
#include "ui/SizeHelper.h"

REFLECT_FIELDS(TweenPosition, beginPosition, endPosition, useAbsolutePosValues, needRecalculatePositions)

TweenPosition* TweenPosition::SetPosition(SceneObject* object, Vector3 position, float duration)
{
    auto* tween = InitGO<TweenPosition>(object, duration);
    tween->beginPosition = object->LocalPosition();
    tween->endPosition = position;
    tween->Play(true);
    return tween;
}

Vector3 TweenPosition::Recalculated(Vector3 position) const
{
    if (useAbsolutePosValues)
        return position;
    if (needRecalculatePositions)
        return SizeHelper::RecalculateByFactor(position, SizeFactor::TwoFactor);
    return FlatSystem::IsRetina() ? Vector3{position.x * 2, position.y * 2, 0} : position;
}

void TweenPosition::OnCreate()
{
    for (Vector3* position : {&beginPosition, &endPosition})
        *position = Recalculated(*position);
    Tweener::OnCreate();
}

void TweenPosition::TweenUpdateRuntime(float value, bool)
{
    GetTransform()->SetLocalPosition(beginPosition * (1 - value) + endPosition * value);
}
