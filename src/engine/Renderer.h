#pragma once

#include "engine/Component.h"
#include "engine/Material.h"
#include "engine/Maths.h"

#include <array>
#include <memory>
#include <span>

// Drawing layers, from the back.
ENUM(SortingLayer, Background, Default, UnderCharacter, FX_Weapon_UnderCharacter, Character, CharacterParts,
     CharacterGuts, Weapons, FX_Weapon_Front, GUI_FX_back, GUI_elements, UI, Overlayer)

struct Vertex
{
    float x, y; // world
    float u, v;
    uint32_t color; // RGBA, premultiplied
};
uint32_t PackColor(const Color& color); // premultiplies

// Where a renderer puts what it draws. Pieces are sorted by layer, order, queue and distance, then joined into as few
// draw calls as their materials allow.
class DrawList
{
public:
    // How the view lies on the picture's pixels: for what is fitted to them.
    Matrix toPixels;
    float pixelsPerUnit = 1;

    struct Key
    {
        SortingLayer layer;
        int32_t order;
        int32_t queue;
        float depth; // z; larger is farther back
    };

    virtual ~DrawList() = default;
    // The room for the vertices and indices of one piece, to be filled before the next call.
    struct Room
    {
        std::span<Vertex> vertices;
        std::span<uint16_t> indices; // from 0 for the piece's first vertex
    };
    virtual Room Add(const Key& key, const std::shared_ptr<Material>& material, size_t vertexCount,
                     size_t indexCount) = 0;

    // Corners in the order lower left, upper left, upper right, lower right; `uv` as in AtlasRegion.
    void AddQuad(const Key& key, const std::shared_ptr<Material>& material, const std::array<Vector2, 4>& corners,
                 const Rect& uv, uint32_t color);
    void AddPicture(const Key& key, const std::shared_ptr<Material>& material, const std::array<Vector2, 4>& corners,
                    const AtlasRegion& region, uint32_t color)
    {
        AddQuad(key, material, corners, region.uv, color);
    }
};

// Anything that is drawn. Cameras see objects on the layers of their mask.
class Renderer : public Component
{
public:
    void OnEnable() override;
    void OnDisable() override;

    SortingLayer sortingLayer = SortingLayer::Default;
    int32_t sortingOrder = 0;

    // Hidden, but otherwise alive: unlike the component's own flag it stops nothing else.
    bool isVisible = true;

    // It is seen only within this part of the world, such as the cells of a list; none: everywhere. Others may share
    // it.
    std::shared_ptr<const Rect> window;
    std::shared_ptr<const float> opacity; // shared by all that fade together; none: 1

    std::shared_ptr<Material> material; // none: the plain one for the picture
    Material& OwnMaterial(); // a copy for this renderer alone, made once

    Bounds GetBounds() const; // in the world
    virtual Bounds LocalBounds() const = 0; // in the space that it draws in
    virtual void Draw(DrawList& list) = 0; // only while it is near a camera's view

protected:
    virtual bool DrawsInWorld() const { return false; } // or in its object's own space
    DrawList::Key SortingKey() const;
    // The material as it draws this picture: one without a texture takes each picture's own.
    const std::shared_ptr<Material>& MaterialFor(const std::shared_ptr<Texture>& texture,
                                                 BlendMode blend = BlendMode::Alpha);

private:
    std::shared_ptr<Material> plainMaterial, texturedMaterial;
    bool hasOwnMaterial = false;
    REFLECT_IN_SOURCE(Renderer)
};
