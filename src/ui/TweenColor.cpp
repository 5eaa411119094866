#include "ui/TweenColor.h"

#include "engine/Sprite.h"
#include "engine/Text.h"
#include "render/tmBatchObject.h"

REFLECT_FIELDS(TweenColor, useChanelMask, beginColor, endColor, target)

REFLECT_FIELDS(ChanelMask, r, g, b, a)

TweenColor* TweenColor::SetColor(SceneObject* object, const Color& color, float duration)
{
    auto* tween = InitGO<TweenColor>(object, duration);
    tween->beginColor = tween->CurrentColor();
    tween->endColor = color;
    tween->Play(true);
    return tween;
}

SceneObject* TweenColor::Target() const { return target ? target.Get() : Owner(); }
std::string TweenColor::TargetName() const { return Target()->Name(); }

Color TweenColor::CurrentColor() const
{
    if (const auto* sprite = Target()->Get<Sprite>())
        return sprite->color;
    if (const auto* text = Target()->Get<Text>())
        return text->color;
    if (const auto* mesh = Target()->Get<MeshRenderer>())
        return mesh->color;
    const auto* other = Target()->Get<ITweenColor>();
    return other ? other->TweenedColor() : Color::Black();
}

void TweenColor::SetCurrentColor(const Color& color)
{
    const Color present = CurrentColor();
    const Color masked{useChanelMask.r ? color.r : present.r, useChanelMask.g ? color.g : present.g,
                       useChanelMask.b ? color.b : present.b, useChanelMask.a ? color.a : present.a};
    const auto paint = [&](auto* renderer) {
        constexpr float least = 0.01f; // alpha; up to this value nothing is drawn
        if (!renderer)
            return false;
        renderer->color = masked;
        if (!Owner()->Get<tmBatchObject>())
            renderer->isVisible = masked.a > least;
        else if (auto* flat = Target()->Get<FlatBaseMesh>())
            flat->MarkMeshModified();
        return true;
    };
    const bool isPainted =
        paint(Target()->Get<Sprite>()) || paint(Target()->Get<Text>()) || paint(Target()->Get<MeshRenderer>());
    if (auto* other = isPainted ? nullptr : Target()->Get<ITweenColor>())
        other->SetTweenedColor(masked);
    OnColorChanged();
}

bool TweenColor::IsOnlyAlphaTween() const
{
    return !useChanelMask.r && !useChanelMask.g && !useChanelMask.b && useChanelMask.a;
}

void TweenColor::TweenUpdateRuntime(float value, bool) { SetCurrentColor(Lerp(beginColor, endColor, value)); }
