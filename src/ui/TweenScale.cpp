#include "ui/TweenScale.h"

TweenScale* TweenScale::SetScale(SceneObject* object, Vector3 scale, float duration)
{
    auto* tween = InitGO<TweenScale>(object, duration);
    tween->beginScale = tween->TargetTransform()->LocalScale();
    tween->endScale = scale;
    tween->Play(true);
    return tween;
}

void TweenScale::TweenUpdateRuntime(float value, bool)
{
    TargetTransform()->SetLocalScale(Lerp(beginScale, endScale, value));
}
