#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"
#include "render/ITweenColor.h"

#include <memory>

// All that its object and those below it draw fades as one, whatever colours it has. A TweenColor on the same object
// moves it by its alpha.
class FadeGroup : public Component, public ITweenColor
{
public:
    void OnEnable() override { Share(); }
    void OnAfterFrame() override; // new content may have come
    void OnDisable() override;

    Color TweenedColor() const override { return Color::White().WithAlpha(*opacity); }
    void SetTweenedColor(const Color& color) override { *opacity = color.a; }

private:
    void Share();

    std::shared_ptr<float> opacity = std::make_shared<float>(1.0f);

    REFLECT(FadeGroup)
};
