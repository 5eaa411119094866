#pragma once

struct Color;

// Something else than a sprite, a text or a mesh that has a colour to tween.
class ITweenColor
{
public:
    virtual ~ITweenColor() = default;
    virtual Color TweenedColor() const = 0;
    virtual void SetTweenedColor(const Color& color) = 0;
};
