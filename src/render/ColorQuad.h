#pragma once

#include "engine/Sprite.h"
#include "render/AnchorEnum.h"

ENUM(GradientDirectionEnum, Horizontal, Vertical)

// A rectangle in one colour, for overlays, bars and flashes.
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
    Vector2 Offset() const { return offset; } // added to the texture coordinates; 1 is the whole texture
    void SetOffset(Vector2 value);

protected:
    void Rebuild();
    virtual void BuildMesh(const Rect& area); // area: the rectangle in the object's space

private:
    void UpdateVisibility(); // hides the quad if it is transparent or has no size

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

// A ColorQuad with a gradient of several colours.
class GradientQuad : public ColorQuad
{
public:
    void SetGradient(std::vector<GradientKey> colors); // must be sorted by time
    void SetGradientDirection(GradientDirectionEnum direction);

protected:
    void BuildMesh(const Rect& area) override;

private:
    GradientDirectionEnum gradientDirection{};
    std::vector<GradientKey> gradientColors;

    REFLECT(GradientQuad, gradientDirection, gradientColors)
};
