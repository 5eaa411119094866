#pragma once

#include "engine/Component.h"
#include "engine/Material.h"
#include "engine/Maths.h"

#include <array>
#include <memory>
#include <span>

// Drawing layers, from back to front.
ENUM(SortingLayer, Background, Default, UnderCharacter, FX_Weapon_UnderCharacter, Character, CharacterParts,
     CharacterGuts, Weapons, FX_Weapon_Front, GUI_FX_back, GUI_elements, UI, Overlayer)

struct Vertex
{
    float x, y; // world
    float u, v;
    uint32_t color; // RGBA, premultiplied
};
uint32_t PackColor(const Color& color); // premultiplies

// Collects the pieces (triangles with one material) that renderers draw. Their keys give the order of drawing.
class DrawList
{
public:
    // From the world to the pixels of the drawn picture, for example to place text on whole pixels.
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
    // Memory for the vertices and indices of one piece. The caller fills it before the next call of Add.
    struct Room
    {
        std::span<Vertex> vertices;
        std::span<uint16_t> indices; // 0 is the piece's first vertex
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

// Base class of every component that is drawn. A camera draws only objects on the layers in Camera::layers.
class Renderer : public Component
{
public:
    void OnEnable() override;
    void OnDisable() override;

    SortingLayer sortingLayer = SortingLayer::Default;
    int32_t sortingOrder = 0;

    // false: not drawn, but the component keeps running, unlike a disabled one.
    bool isVisible = true;

    // Only the part inside this rectangle of the world is drawn, for example inside a scrolled list; none: all of it.
    // Several renderers may share one.
    std::shared_ptr<const Rect> window;
    std::shared_ptr<const float> opacity; // shared by renderers that fade together; none: 1

    std::shared_ptr<Material> material; // none: the default material for the picture
    Material& OwnMaterial(); // a copy for this renderer alone, made once

    Bounds GetBounds() const; // in the world
    virtual Bounds LocalBounds() const = 0; // in the object's space, or the world's if DrawsInWorld()
    virtual void Draw(DrawList& list) = 0; // a camera skips it while the bounds are out of view

protected:
    virtual bool DrawsInWorld() const { return false; }
    DrawList::Key SortingKey() const;
    // `material`, or a copy with this texture if it has none. Without `material`, the default one for this texture.
    const std::shared_ptr<Material>& MaterialFor(const std::shared_ptr<Texture>& texture,
                                                 BlendMode blend = BlendMode::Alpha);

private:
    std::shared_ptr<Material> plainMaterial, texturedMaterial;
    bool hasOwnMaterial = false;
    REFLECT_IN_SOURCE(Renderer)
};
