#pragma once

#include "engine/Sprite.h"

ENUM(VerticalAnchor, Top = 0, Center = 1, Bottom = 2)
ENUM(HorizontalAnchor, Left = 0, Center = 1, Right = 2)

// A ready mesh that can be tinted, scaled, and put with an edge or its middle on its object's place. Several may be
// made from the same mesh.
class DrawableMesh : public MeshRenderer
{
public:
    void OnCreate() override { Rebuild(); }

    const Color& GetColor() const { return color; } // times the mesh's own
    void SetColor(const Color& value) { color = value; }
    Vector2 Scale() const { return scale; }
    void SetScale(Vector2 value);
    void SetAnchors(HorizontalAnchor horizontal, VerticalAnchor vertical);

    // Template values
    std::shared_ptr<Mesh> original;
    std::string data; // a collection whose texture it shows; may be empty

private:
    void Rebuild();

    VerticalAnchor vertAnchor = VerticalAnchor::Center;
    HorizontalAnchor horizAnchor = HorizontalAnchor::Center;
    Vector2 scale{1, 1};

    REFLECT(DrawableMesh, original, data, vertAnchor, horizAnchor, scale)
};

// A ready mesh as it is, with its material, in the scene's light.
class FBXMesh : public MeshRenderer
{
public:
    void OnCreate() override { Build(); }
    void Build(); // once both are there
    void Draw(DrawList& list) override;

    int32_t SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int32_t order) { sortingOrder = order; }

    // Template values
    std::shared_ptr<Mesh> referenceFBX;
    std::shared_ptr<Material> referenceMaterial;

private:
    REFLECT(FBXMesh, referenceFBX, referenceMaterial)
};
