#include "ui/TweenTransform.h"

TweenTransform* TweenTransform::SetTransform(SceneObject* object, Transform* end, float duration)
{
    auto* tween = InitGO<TweenTransform>(object, duration);
    tween->beginTransform = object;
    tween->endTransform = end;
    tween->Play(true);
    return tween;
}

void TweenTransform::TweenUpdateRuntime(float value, bool)
{
    if (!beginTransform || !endTransform)
        return;
    Vector3 position = Lerp(beginTransform->Position(), endTransform->Position(), value);
    if (ignoreZ)
        position.z = GetTransform()->Position().z;
    const Quaternion rotation =
        ignoreRotation ? beginTransform->Rotation()
                       : Quaternion::FromEuler(Lerp(beginTransform->Euler(), endTransform->Euler(), value));
    GetTransform()->SetPosition(position);
    GetTransform()->SetRotation(rotation);
}
