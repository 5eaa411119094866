#include "render/ColorQuad.h"

#include "engine/SceneObject.h"

#include <algorithm>

REFLECT_FIELDS(ColorQuad, anchor, size, sizeMultiplier, scale, offset)

void ColorQuad::OnCreate() { Rebuild(); }

void ColorQuad::SetAnchor(AnchorEnum value)
{
    anchor = value;
    Rebuild();
}

void ColorQuad::SetSize(Vector2 value)
{
    size = value;
    Rebuild();
}

void ColorQuad::SetSizeMultiplier(Vector2 value)
{
    sizeMultiplier = value;
    Rebuild();
}

void ColorQuad::SetScale(Vector2 value)
{
    scale = value;
    Rebuild();
}

void ColorQuad::SetTintColor(const Color& value)
{
    color = value;
    UpdateVisibility();
}

void ColorQuad::SetOffset(Vector2 value)
{
    offset = value;
    Rebuild();
}

void ColorQuad::UpdateVisibility()
{
    constexpr float least = 0.01f;
    isVisible = color.a > least && std::min(scale.x * sizeMultiplier.x, scale.y * sizeMultiplier.y) > least &&
                std::min(size.x, size.y) > 0;
}

void ColorQuad::Rebuild()
{
    mesh = std::make_shared<Mesh>(); // a new one, since a copied quad shares the mesh of its original
    BuildMesh(RectAt(anchor, size));
    for (Vector2& uv : mesh->uvs)
        uv = uv + offset;
    mesh->RecalculateBounds();
    GetTransform()->SetLocalScale(
        {scale.x * sizeMultiplier.x, scale.y * sizeMultiplier.y, GetTransform()->LocalScale().z});
    UpdateVisibility();
}

void ColorQuad::BuildMesh(const Rect& area)
{
    mesh->vertices = {{area.x, area.y}, {area.x, area.MaxY()}, {area.MaxX(), area.MaxY()}, {area.MaxX(), area.y}};
    mesh->uvs = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    mesh->triangles = {0, 1, 2, 0, 2, 3};
}

void GradientQuad::SetGradient(std::vector<GradientKey> colors)
{
    gradientColors = std::move(colors);
    Rebuild();
}

void GradientQuad::SetGradientDirection(GradientDirectionEnum direction)
{
    gradientDirection = direction;
    Rebuild();
}

// Builds one strip between each pair of neighbouring colours. The first and the last colour continue to the edges.
void GradientQuad::BuildMesh(const Rect& area)
{
    std::vector<GradientKey> cuts = gradientColors;
    if (cuts.empty())
        cuts.emplace_back();
    if (cuts.front().time > 0)
        cuts.insert(cuts.begin(), {0, cuts.front().color});
    if (cuts.back().time < 1)
        cuts.push_back({1, cuts.back().color});

    for (const GradientKey& cut : cuts)
    {
        const bool isHorizontal = gradientDirection == GradientDirectionEnum::Horizontal;
        const uint16_t first = static_cast<uint16_t>(mesh->vertices.size());
        for (const float across : {0.0f, 1.0f})
        {
            const Vector2 share = isHorizontal ? Vector2{cut.time, across} : Vector2{across, cut.time};
            mesh->vertices.push_back({area.x + area.width * share.x, area.y + area.height * share.y});
            mesh->uvs.push_back(share);
            mesh->colors.push_back(cut.color);
        }
        if (first > 0)
            for (const int32_t corner : {-2, -1, 1, -2, 1, 0})
                mesh->triangles.push_back(static_cast<uint16_t>(first + corner));
    }
}
