#include "render/FlatBaseSprite.h"

#include "engine/Physics.h"
#include "engine/SceneObject.h"
#include "render/FlatSystem.h"

#include <algorithm>

REFLECT_FIELDS(FlatSizedSprite, anchor)

REFLECT_FIELDS(FlatBaseSprite, collection, spriteId, scale, isLayoutSizeLocked, createsBoxCollider,
               isRoundShiftDisabled)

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
    ForceBuild();
}

// ---- Picture ----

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
        spriteId = -1; // no picture of the new collection yet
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
    ForceBuild();
    SpriteChanged(this);
}

void FlatBaseSprite::ForceBuild()
{
    SetPicture(CollectionInst().Inst(), CollectionInst().GetNameForSpriteID(spriteId));
    Changed();
}

void FlatBaseSprite::SetColor(const Color& value)
{
    color = value;
    MarkMeshModified();
}

// ---- Size ----

void FlatBaseSprite::SetScale(Vector2 value)
{
    if (scale == value)
        return;
    scale = value;
    Changed();
}

void FlatBaseSprite::MakePixelPerfect()
{
    const std::optional<float> unitsPerPixel = UnitsPerPixel();
    const FlatAssetPlatform* platform = FlatSystem::GetAssetPlatform(FlatSystem::CurrentPlatform());
    if (!unitsPerPixel || !platform)
        return;
    const float perfect = platform->scale * *unitsPerPixel;
    SetScale({std::copysign(perfect, scale.x), std::copysign(perfect, scale.y)});
}

Rect FlatBaseSprite::Area() const
{
    const Rect area = Sprite::Area();
    const Vector3 from = FloorVertex({area.x * scale.x, area.y * scale.y});
    const Vector3 to = FloorVertex({area.MaxX() * scale.x, area.MaxY() * scale.y});
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

Bounds FlatBaseSprite::LocalBounds() const
{
    if (OwnMesh())
        return OwnMesh()->bounds;
    const Bounds bounds = Sprite::LocalBounds();
    // A negative scale makes the extents negative.
    return {bounds.centre, {std::abs(bounds.extents.x), std::abs(bounds.extents.y), 0}};
}

void FlatBaseSprite::Draw(DrawList& list)
{
    if (OwnMesh())
        OwnMesh()->Draw(list, SortingKey(), MaterialFor(Texture::White()), GetTransform()->World(), color);
    else
        Sprite::Draw(list);
}

void FlatBaseSprite::Changed()
{
    MarkMeshModified();
    if (!createsBoxCollider)
        return;
    const Bounds bounds = LocalBounds();
    Owner()->GetOrAdd<BoxCollider>()->SetBox(bounds.centre, {bounds.Size().XY(), 1});
}

// ---- In a layout ----

void FlatBaseSprite::FitTo(Vector2 cellSize)
{
    if (const AtlasRegion* shown = Region(); shown && shown->size.x > 0 && shown->size.y > 0)
        SetScale({cellSize.x / shown->size.x, cellSize.y / shown->size.y});
}

void FlatBaseSprite::RepositionForCell(const LayoutCellInfo& info)
{
    const Vector2 cellSize{info.cellRect.width, info.cellRect.height};
    Vector3 place = GetTransform()->LocalPosition();
    if (!isLayoutSizeLocked)
    {
        FitTo(cellSize);
        GetTransform()->SetLocalPosition({0, 0, place.z});
        return;
    }

    const Vector2 room = (cellSize - LocalBounds().Size().XY()) / 2;
    switch (info.anchor)
    {
    case AnchorType::Top: place.y = room.y; break;
    case AnchorType::Bottom: place.y = -room.y; break;
    case AnchorType::Left: place.x = -room.x; break;
    case AnchorType::Right: place.x = room.x; break;
    case AnchorType::Center: place.x = 0; break;
    }
    GetTransform()->SetLocalPosition(place);
}

// ---- Sprites with their own size ----

void FlatSizedSprite::SetDimensions(Vector2 dimensions)
{
    if (size == dimensions)
        return;
    size = dimensions;
    Changed();
}

Rect FlatSizedSprite::Area() const
{
    const Rect own = FlatBaseSprite::Area(), placed = RectAt(anchor, {own.width, own.height});
    const Vector3 corner = FloorVertex({placed.x, placed.y});
    return {corner.x, corner.y, own.width, own.height};
}

void FlatSlicedSprite::ForceBuild()
{
    FlatSizedSprite::ForceBuild();
    const FlatSliceBorders shares = CollectionInst().GetSliceBordersForSrite(SpriteId());
    const Vector2 own = Region()->size;
    borders = {shares.borderLeft * own.x, shares.borderBottom * own.y, shares.borderRight * own.x,
               shares.borderTop * own.y};
}

Rect FlatSpriteExtension::GetRect(const FlatBaseSprite* sprite)
{
    const Rect& uv = sprite->Region()->uv;
    const Texture& texture = *sprite->GetTexture();
    const auto width = static_cast<float>(texture.Width()), height = static_cast<float>(texture.Height());
    return {uv.x * width, uv.y * height, uv.width * width, uv.height * height};
}
