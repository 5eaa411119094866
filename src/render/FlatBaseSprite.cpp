#include "render/FlatBaseSprite.h"

#include "engine/Physics.h"
#include "engine/SceneObject.h"

#include <algorithm>

FlatBaseSprite::~FlatBaseSprite()
{
    if (!collection.empty())
        CollectionInst().RemoveRetainCount(this);
}

void FlatBaseSprite::OnCreate()
{
    if (collection.empty())
        return;
    CollectionInst().AddRetainCount(this);
    ShowPicture();
}

void FlatBaseSprite::SetSprite(std::string_view name)
{
    SetSpriteId(CollectionInst().GetSpriteIdByName(name, spriteId));
}

void FlatBaseSprite::SetSprite(const std::string& newCollection, std::string_view name)
{
    SetSprite(newCollection, FlatSpriteCollectionData::Get(newCollection).GetSpriteIdByName(name));
}

void FlatBaseSprite::SetSprite(const std::string& newCollection, int32_t id)
{
    if (collection != newCollection)
    {
        if (!collection.empty())
            CollectionInst().RemoveRetainCount(this);
        collection = newCollection;
        spriteId = -1; // no picture of the new one yet
        if (!Owner()->IsTemplate())
            CollectionInst().AddRetainCount(this);
    }
    SetSpriteId(id);
}

void FlatBaseSprite::SetSpriteId(int32_t id)
{
    id = std::clamp(id, 0, std::max(CollectionInst().Count() - 1, 0));
    if (id == spriteId)
        return;
    spriteId = id;
    ShowPicture();
    SpriteChanged(this);
}

void FlatBaseSprite::ShowPicture()
{
    SetPicture(CollectionInst().Inst(), CollectionInst().GetNameForSpriteID(spriteId));
    UpdateCollider();
}

void FlatBaseSprite::UpdateCollider()
{
    if (!createsBoxCollider)
        return;
    const Bounds bounds = LocalBounds();
    Owner()->GetOrAdd<BoxCollider>()->SetBox(bounds.centre, {bounds.Size().XY(), 1});
}

void FlatSlicedSprite::SetDimensions(Vector2 dimensions)
{
    size = dimensions;
    UpdateCollider();
}

void FlatTiledSprite::SetDimensions(Vector2 dimensions)
{
    size = dimensions;
    UpdateCollider();
}
