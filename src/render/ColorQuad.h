#pragma once

#include "engine/Sprite.h"
#include "render/AnchorEnum.h"

ENUM(GradientDirectionEnum, Horizontal, Vertical)

// A plain rectangle: shades, bars, flashes.
class ColorQuad : public MeshRenderer
{
public:
    void OnCreate() override;

    AnchorEnum Anchor() const { return anchor; }
    void SetAnchor(AnchorEnum value);
    Vector2 Size() const { return size; }
    void SetSize(Vector2 value);
    Vector2 SizeMultiplier() const { return sizeMultiplier; }
    void SetSizeMultiplier(Vector2 value);
    Vector2 Scale() const { return scale; }
    void SetScale(Vector2 value);
    const Color& TintColor() const { return color; }
    void SetTintColor(const Color& value);
    Vector2 Offset() const { return offset; } // of the material's picture, in shares of it
    void SetOffset(Vector2 value);

protected:
    void Rebuild();
    virtual void BuildMesh(const Rect& area); // where the anchor puts it

private:
    void UpdateVisibility(); // what can't be seen isn't drawn

    AnchorEnum anchor = AnchorEnum::LowerLeft;
    Vector2 size, sizeMultiplier{1, 1}, scale{1, 1}, offset;

    REFLECT_IN_SOURCE(ColorQuad)
};

struct GradientKey
{
    float time = 0; // 0 to 1 along the rectangle
    Color color;
    REFLECT(GradientKey, time, color)
};

// The same, running through several colours.
class GradientQuad : public ColorQuad
{
public:
    void SetGradient(std::vector<GradientKey> colors); // by time
    void SetGradientDirection(GradientDirectionEnum direction);

protected:
    void BuildMesh(const Rect& area) override;

private:
    GradientDirectionEnum gradientDirection{};
    std::vector<GradientKey> gradientColors;

    REFLECT(GradientQuad, gradientDirection, gradientColors)
};
