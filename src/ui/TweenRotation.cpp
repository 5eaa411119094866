#include "ui/TweenRotation.h"

TweenRotation* TweenRotation::SetRatation(SceneObject* object, Vector3 degrees, float duration)
{
    auto* tween = InitGO<TweenRotation>(object, duration);
    tween->beginRotation = tween->TargetTransform()->LocalEuler();
    tween->endRotation = degrees;
    tween->Play(true);
    return tween;
}

void TweenRotation::TweenUpdateRuntime(float value, bool)
{
    TargetTransform()->SetLocalEuler(Lerp(beginRotation, endRotation, value));
}
