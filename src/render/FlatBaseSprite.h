#pragma once

#include "engine/Event.h"
#include "engine/Sprite.h"
#include "render/FlatSpriteCollectionData.h"

// A picture of a collection, chosen by name or number, that can fit a collider to itself.
class FlatBaseSprite : public Sprite
{
public:
    ~FlatBaseSprite() override;
    void OnCreate() override;

    void SetSprite(std::string_view name);
    void SetSprite(const std::string& collection, std::string_view name);
    void SetSprite(const std::string& collection, int32_t id);
    void SetSpriteId(int32_t id); // beyond the last one: the last
    int32_t SpriteId() const { return spriteId; }
    std::string CurrentSprite() const { return Region() ? Region()->name : ""; }

    const std::string& Collection() const { return collection; }
    FlatSpriteCollectionData& CollectionInst() const { return FlatSpriteCollectionData::Get(collection); }
    bool UsesSpriteCollection(const std::string& name) const { return collection == name; }

    int32_t SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int32_t order) { sortingOrder = order; }

    Event<FlatBaseSprite*> SpriteChanged;

    bool createsBoxCollider = false; // template value: touches meet what is seen

protected:
    void UpdateCollider(); // after a change of what is shown

private:
    void ShowPicture();

    std::string collection; // its atlas
    int32_t spriteId = 0;

    REFLECT(FlatBaseSprite, collection, spriteId, createsBoxCollider)
};

class FlatSprite : public FlatBaseSprite
{
    REFLECT(FlatSprite)
};

// Stretched between its corners, which keep their size.
class FlatSlicedSprite : public FlatBaseSprite
{
public:
    Vector2 Dimensions() const { return size; }
    void SetDimensions(Vector2 dimensions);

private:
    REFLECT(FlatSlicedSprite)
};

// Repeated over its area.
class FlatTiledSprite : public FlatBaseSprite
{
public:
    FlatTiledSprite() { isTiled = true; }

    Vector2 Dimensions() const { return size; }
    void SetDimensions(Vector2 dimensions);

private:
    REFLECT(FlatTiledSprite)
};
