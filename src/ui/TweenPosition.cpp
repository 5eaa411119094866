#include "ui/TweenPosition.h"

TweenPosition* TweenPosition::SetPosition(SceneObject* object, Vector3 position, float duration)
{
    auto* tween = InitGO<TweenPosition>(object, duration);
    tween->beginPosition = object->LocalPosition();
    tween->endPosition = position;
    tween->Play(true);
    return tween;
}

void TweenPosition::TweenUpdateRuntime(float value, bool)
{
    GetTransform()->SetLocalPosition(beginPosition * (1 - value) + endPosition * value);
}
