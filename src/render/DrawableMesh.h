#pragma once

#include "engine/Sprite.h"

ENUM(VerticalAnchor, Top = 0, Center = 1, Bottom = 2)
ENUM(HorizontalAnchor, Left = 0, Center = 1, Right = 2)

// Draws a copy of `original` that can be tinted, scaled and aligned.
class DrawableMesh : public MeshRenderer
{
public:
    void OnCreate() override { Rebuild(); }

    const Color& GetColor() const { return color; } // multiplied with the mesh's own colours
    void SetColor(const Color& value) { color = value; }
    Vector2 Scale() const { return scale; }
    void SetScale(Vector2 value);
    void SetAnchors(HorizontalAnchor horizontal, VerticalAnchor vertical);

    // Template values
    std::shared_ptr<Mesh> original;
    std::string data; // sprite collection whose texture it uses; may be empty

private:
    void Rebuild();

    VerticalAnchor vertAnchor = VerticalAnchor::Center;
    HorizontalAnchor horizAnchor = HorizontalAnchor::Center;
    Vector2 scale{1, 1};

    REFLECT(DrawableMesh, original, data, vertAnchor, horizAnchor, scale)
};

// A mesh with its own material, lit by the scene's AmbientLight.
class FBXMesh : public MeshRenderer
{
public:
    void OnCreate() override { Build(); }
    void Build(); // does nothing unless referenceFBX and referenceMaterial are set
    void Draw(DrawList& list) override;

    int32_t SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int32_t order) { sortingOrder = order; }

    // Template values
    std::shared_ptr<Mesh> referenceFBX;
    std::shared_ptr<Material> referenceMaterial;

private:
    REFLECT(FBXMesh, referenceFBX, referenceMaterial)
};
