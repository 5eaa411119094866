#pragma once

#include "engine/Event.h"
#include "render/AnchorEnum.h"
#include "render/FlatBaseMesh.h"
#include "render/FlatSpriteCollectionData.h"
#include "render/ILayoutCellHandler.h"

// A picture of a collection, chosen by name or number, that can fit a collider to itself. LocalBounds() tells its size
// in its own space.
class FlatBaseSprite : public Sprite, public FlatBaseMesh, public ILayoutCellHandler
{
public:
    ~FlatBaseSprite() override;
    void OnCreate() override;
    void OnFrame() override { UpdateRoundShift(); }

    void SetSprite(std::string_view name);
    void SetSprite(const std::string& collection, std::string_view name);
    void SetSprite(const std::string& collection, int32_t id);
    void SetSpriteId(int32_t id); // beyond the last one: the last
    int32_t SpriteId() const { return spriteId; }
    int32_t GetSpriteIdByName(std::string_view name) const { return CollectionInst().GetSpriteIdByName(name); }
    const AtlasRegion* CurrentSprite() const { return Region(); }
    virtual void ForceBuild(); // shows the collection's picture anew
    void SetColor(const Color& value); // a batch that draws it follows

    const std::string& Collection() const { return collection; }
    FlatSpriteCollectionData& CollectionInst() const { return FlatSpriteCollectionData::Get(collection); }
    bool UsesSpriteCollection(const std::string& name) const { return collection == name; }

    int32_t SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int32_t order) { sortingOrder = order; }

    // Of the picture alone, not of what hangs on its object.
    Vector2 Scale() const { return scale; }
    void SetScale(Vector2 value);
    void MakePixelPerfect(); // one pixel of the picture on one of the screen

    void RepositionForCell(const LayoutCellInfo& info) override; // fills the cell, or lies at its edge
    bool isLayoutSizeLocked = false; // template value: keeps its size in a layout

    Event<FlatBaseSprite*> SpriteChanged;

    bool createsBoxCollider = false; // template value: touches meet what is seen

    Bounds LocalBounds() const override;
    Bounds GetUntrimmedBounds() const { return LocalBounds(); } // no picture is trimmed
    virtual void ReshapeBounds() {}
    void Draw(DrawList& list) override;

protected:
    Rect Area() const override;
    void RoundShiftChanged() override { Changed(); }
    virtual void FitTo(Vector2 cellSize);
    void Changed(); // after any change of what is shown

private:
    std::string collection; // its atlas
    int32_t spriteId = 0;
    Vector2 scale{1, 1};

    REFLECT_IN_SOURCE(FlatBaseSprite)
};

class FlatSprite : public FlatBaseSprite
{
    REFLECT(FlatSprite)
};

// Of a size of its own.
class FlatSizedSprite : public FlatBaseSprite
{
public:
    Vector2 Dimensions() const { return size; }
    void SetDimensions(Vector2 dimensions);

    AnchorEnum anchor = AnchorEnum::MiddleCenter; // template value

protected:
    Rect Area() const override;
    void FitTo(Vector2 cellSize) override { SetDimensions(cellSize); }

private:
    REFLECT_IN_SOURCE(FlatSizedSprite)
};

// Stretched between its corners, which keep their size. How far they reach in is told by FlatSliceBordersCollector.
class FlatSlicedSprite : public FlatSizedSprite
{
public:
    void ForceBuild() override;
    void Draw(DrawList& list) override;

    bool borderOnly = false; // template value: the middle stays open

private:
    REFLECT_IN_SOURCE(FlatSlicedSprite)
};

// Repeated over its area.
class FlatTiledSprite : public FlatSizedSprite
{
public:
    FlatTiledSprite() { isTiled = true; }

private:
    REFLECT(FlatTiledSprite)
};

// Pixels of the picture's texture, from its top left.
class FlatSpriteExtension
{
public:
    static Rect GetRect(const FlatBaseSprite* sprite);
};
