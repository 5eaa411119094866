#include "ui/TweenAmbientLight.h"

#include "render/AmbientLight.h"

TweenAmbientLight* TweenAmbientLight::SetGlobalAmbientColor(SceneObject* object, const Color& color, float duration)
{
    auto* tween = InitGO<TweenAmbientLight>(object, duration);
    tween->beginColor = AmbientLight::Current();
    tween->endColor = color;
    tween->Play(true);
    return tween;
}

void TweenAmbientLight::TweenUpdateRuntime(float value, bool)
{
    if (AmbientLight* light = AmbientLight::Instance())
        light->color = Lerp(beginColor, endColor, value);
}
