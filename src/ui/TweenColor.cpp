#include "ui/TweenColor.h"

#include "engine/Sprite.h"
#include "engine/Text.h"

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

Color* TweenColor::TargetColor() const
{
    if (auto* sprite = Target()->Get<Sprite>())
        return &sprite->color;
    if (auto* text = Target()->Get<Text>())
        return &text->color;
    if (auto* mesh = Target()->Get<MeshRenderer>())
        return &mesh->color;
    return nullptr;
}

Color TweenColor::CurrentColor() const
{
    if (const Color* color = TargetColor())
        return *color;
    const auto* other = Target()->Get<ITweenColor>();
    return other ? other->TweenedColor() : Color::Black();
}

void TweenColor::SetCurrentColor(const Color& color)
{
    const Color present = CurrentColor();
    const Color masked{useChanelMask.r ? color.r : present.r, useChanelMask.g ? color.g : present.g,
                       useChanelMask.b ? color.b : present.b, useChanelMask.a ? color.a : present.a};
    if (Color* own = TargetColor())
        *own = masked;
    else if (auto* other = Target()->Get<ITweenColor>())
        other->SetTweenedColor(masked);
    OnColorChanged();
}

bool TweenColor::IsOnlyAlphaTween() const
{
    return !useChanelMask.r && !useChanelMask.g && !useChanelMask.b && useChanelMask.a;
}

void TweenColor::TweenUpdateRuntime(float value, bool) { SetCurrentColor(Lerp(beginColor, endColor, value)); }
