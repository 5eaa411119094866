#pragma once

struct Color;

// Lets TweenColor change the colour of components that are neither sprites, texts nor meshes.
class ITweenColor
{
public:
    virtual ~ITweenColor() = default;
    virtual Color TweenedColor() const = 0;
    virtual void SetTweenedColor(const Color& color) = 0;
};
