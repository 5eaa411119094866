#include "ui/TweenTextureOffset.h"

#include "render/ColorQuad.h"

TweenTextureOffset* TweenTextureOffset::SetOffset(SceneObject* object, Vector2 offset, float duration)
{
    auto* tween = InitGO<TweenTextureOffset>(object, duration);
    tween->beginOffset = tween->CurrentOffset();
    tween->endOffset = offset;
    return tween;
}

Vector2 TweenTextureOffset::CurrentOffset() const
{
    const auto* quad = Owner()->Get<ColorQuad>();
    return quad ? quad->Offset() : Vector2{-1, -1};
}

void TweenTextureOffset::SetCurrentOffset(Vector2 offset)
{
    if (auto* quad = Owner()->Get<ColorQuad>())
        quad->SetOffset(offset);
}

void TweenTextureOffset::TweenUpdateRuntime(float value, bool)
{
    SetCurrentOffset(Lerp(beginOffset, endOffset, value));
}
