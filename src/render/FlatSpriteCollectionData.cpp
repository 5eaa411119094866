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
