#include "render/FlatSpriteCollectionData.h"

#include <map>

FlatSpriteCollectionData& FlatSpriteCollectionData::Get(const std::string& atlasName)
{
    static std::map<std::string, FlatSpriteCollectionData> collections;
    const auto found = collections.find(atlasName);
    return found != collections.end()
               ? found->second
               : collections.emplace(atlasName, FlatSpriteCollectionData(atlasName)).first->second;
}

const std::shared_ptr<const Atlas>& FlatSpriteCollectionData::Inst()
{
    if (!atlas && (atlas = Atlas::Load(spriteCollectionName)))
        OnSpriteCollectionInitialize(this);
    return atlas;
}

std::vector<std::shared_ptr<Material>> FlatSpriteCollectionData::MaterialInsts()
{
    return Inst() ? std::vector{Material::For(atlas->GetTexture())} : std::vector<std::shared_ptr<Material>>();
}

void FlatSpriteCollectionData::ResetPlatformData()
{
    if (!atlas)
        return;
    OnSpriteCollectionReset(this);
    atlas = nullptr;
}

int32_t FlatSpriteCollectionData::Count() { return Inst() ? static_cast<int32_t>(atlas->Regions().size()) : 0; }

const AtlasRegion* FlatSpriteCollectionData::GetSpriteDefinition(std::string_view name)
{
    return Inst() ? atlas->Find(name) : nullptr;
}

const AtlasRegion* FlatSpriteCollectionData::FirstValidDefinition()
{
    return Count() > 0 ? &atlas->Regions().front() : nullptr;
}

int32_t FlatSpriteCollectionData::GetSpriteIdByName(std::string_view name, int32_t fallback)
{
    const AtlasRegion* region = GetSpriteDefinition(name);
    return region ? static_cast<int32_t>(region - atlas->Regions().data()) : fallback;
}

std::string FlatSpriteCollectionData::GetNameForSpriteID(int32_t id)
{
    return IsValidSpriteId(id) ? atlas->Regions()[static_cast<size_t>(id)].name : "";
}

FlatSliceBorders FlatSpriteCollectionData::GetSliceBordersForSrite(int32_t id)
{
    const FlatSliceBordersCollector* collector = FlatSliceBordersCollector::Instance();
    const std::string key = spriteCollectionName + "+" + GetNameForSpriteID(id);
    const AtlasRegion* region = GetSpriteDefinition(GetNameForSpriteID(id));
    if (collector->HasBordersForID(key) || !region || region->borders == Vector4{})
        return collector->GetBordersForID(key);

    const Vector4& baked = region->borders;
    return {baked.w / region->size.y, baked.y / region->size.y, baked.x / region->size.x, baked.z / region->size.x};
}
