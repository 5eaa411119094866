#pragma once

#include "engine/Event.h"
#include "render/AnchorEnum.h"
#include "render/FlatBaseMesh.h"
#include "render/FlatSpriteCollectionData.h"
#include "render/ILayoutCellHandler.h"

// A picture of a sprite collection, chosen by name or number.
class FlatBaseSprite : public Sprite, public FlatBaseMesh, public ILayoutCellHandler
{
public:
    ~FlatBaseSprite() override;
    void OnCreate() override;
    void OnFrame() override { UpdateRoundShift(); }

    void SetSprite(std::string_view name);
    void SetSprite(const std::string& collection, std::string_view name);
    void SetSprite(const std::string& collection, int32_t id);
    void SetSpriteId(int32_t id); // clamped to the valid numbers
    int32_t SpriteId() const { return spriteId; }
    int32_t GetSpriteIdByName(std::string_view name) const { return CollectionInst().GetSpriteIdByName(name); }
    const AtlasRegion* CurrentSprite() const { return Region(); }
    virtual void ForceBuild(); // reads the picture from the collection again
    void SetColor(const Color& value); // also updates the batch that draws it

    const std::string& Collection() const { return collection; }
    FlatSpriteCollectionData& CollectionInst() const { return FlatSpriteCollectionData::Get(collection); }
    bool UsesSpriteCollection(const std::string& name) const { return collection == name; }

    int32_t SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int32_t order) { sortingOrder = order; }

    Vector2 Scale() const { return scale; } // of this picture only, not of its child objects
    void SetScale(Vector2 value);
    void MakePixelPerfect(); // one pixel of the picture for each pixel of the screen

    void RepositionForCell(const LayoutCellInfo& info) override; // fills the cell, or only moves if isLayoutSizeLocked
    bool isLayoutSizeLocked = false; // template value: keeps its size in a layout

    Event<FlatBaseSprite*> SpriteChanged;

    bool createsBoxCollider = false; // template value; true: a BoxCollider follows the picture's size

    Bounds LocalBounds() const override;
    Bounds GetUntrimmedBounds() const { return LocalBounds(); } // no picture is trimmed
    virtual void ReshapeBounds() {}
    void Draw(DrawList& list) override;

protected:
    Rect Area() const override;
    void RoundShiftChanged() override { Changed(); }
    virtual void FitTo(Vector2 cellSize);
    void Changed(); // must be called when the picture or its size has changed

private:
    std::string collection; // name of its atlas
    int32_t spriteId = 0;
    Vector2 scale{1, 1};

    REFLECT_IN_SOURCE(FlatBaseSprite)
};

class FlatSprite : public FlatBaseSprite
{
    REFLECT(FlatSprite)
};

// A sprite with a size that doesn't depend on its picture.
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

// A stretched sprite whose corners keep their size (see FlatSliceBordersCollector).
class FlatSlicedSprite : public FlatSizedSprite
{
public:
    void ForceBuild() override;

private:
    REFLECT(FlatSlicedSprite)
};

// A sprite that repeats its picture to fill its area.
class FlatTiledSprite : public FlatSizedSprite
{
public:
    FlatTiledSprite() { isTiled = true; }

private:
    REFLECT(FlatTiledSprite)
};

// GetRect returns where the sprite's picture lies in its texture, in pixels from the top left.
class FlatSpriteExtension
{
public:
    static Rect GetRect(const FlatBaseSprite* sprite);
};
