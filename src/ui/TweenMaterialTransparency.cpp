#include "ui/TweenMaterialTransparency.h"

#include "engine/Renderer.h"

TweenMaterialTransparency* TweenMaterialTransparency::SetTransparency(SceneObject* object, float transparency,
                                                                      float duration)
{
    auto* tween = InitGO<TweenMaterialTransparency>(object, duration);
    tween->beginTransparency = tween->CurrentTransparency();
    tween->endTransparency = transparency;
    tween->Play(true);
    return tween;
}

Material* TweenMaterialTransparency::TargetMaterial() const
{
    auto* renderer = Owner()->Get<Renderer>();
    return renderer ? &renderer->OwnMaterial() : nullptr;
}

float TweenMaterialTransparency::CurrentTransparency() const
{
    const Material* material = TargetMaterial();
    const auto* value = material ? material->Get(Material::Id(shaderTransparencyId)) : nullptr;
    return value && std::holds_alternative<float>(*value) ? std::get<float>(*value) : 0;
}

void TweenMaterialTransparency::SetCurrentTransparency(float value)
{
    if (Material* material = TargetMaterial())
        material->Set(shaderTransparencyId, value);
}

void TweenMaterialTransparency::TweenUpdateRuntime(float value, bool)
{
    SetCurrentTransparency(Lerp(beginTransparency, endTransparency, value));
}
