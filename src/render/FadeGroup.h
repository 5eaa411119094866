#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"
#include "render/ITweenColor.h"

#include <memory>

// Fades its object with all children, without changing their colours. A TweenColor's alpha can set the opacity.
class FadeGroup : public Component, public ITweenColor
{
public:
    void OnEnable() override { Share(); }
    void OnAfterFrame() override; // also fades newly added objects
    void OnDisable() override;

    Color TweenedColor() const override { return Color::White().WithAlpha(*opacity); }
    void SetTweenedColor(const Color& color) override { *opacity = color.a; }

private:
    void Share();

    std::shared_ptr<float> opacity = std::make_shared<float>(1.0f);

    REFLECT(FadeGroup)
};
