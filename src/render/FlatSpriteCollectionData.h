#pragma once

#include "engine/Event.h"
#include "engine/Material.h"
#include "render/FlatSliceBordersCollector.h"

#include <set>

// The pictures of one atlas by number and name. The atlas is loaded on first use, and ResourceManager can unload it.
// Sprites that still show it keep its texture.
class FlatSpriteCollectionData
{
public:
    static FlatSpriteCollectionData& Get(const std::string& atlasName); // such as "interface"; one object per name

    const std::string& SpriteCollectionName() const { return spriteCollectionName; }
    const std::shared_ptr<const Atlas>& Inst(); // null if there is no such atlas, which is logged
    bool IsLoaded() const { return atlas != nullptr; }
    std::vector<std::shared_ptr<Material>> MaterialInsts(); // one with the atlas's texture; empty if there is no atlas
    void ResetPlatformData();

    // The sprites that use this collection. Each counts once.
    void AddRetainCount(const Referable* holder) { renderRefs.insert(holder); }
    void RemoveRetainCount(const Referable* holder) { renderRefs.erase(holder); }
    int32_t RetainCount() const { return static_cast<int32_t>(renderRefs.size()); }

    int32_t Count();
    bool IsValidSpriteId(int32_t id) { return id >= 0 && id < Count(); }
    const AtlasRegion* GetSpriteDefinition(std::string_view name); // null if there is no such picture
    const AtlasRegion* FirstValidDefinition();
    int32_t GetSpriteIdByName(std::string_view name, int32_t fallback = 0);
    std::string GetNameForSpriteID(int32_t id); // empty for an invalid id
    FlatSliceBorders GetSliceBordersForSrite(int32_t id);

    static inline Event<FlatSpriteCollectionData*> OnSpriteCollectionInitialize, OnSpriteCollectionReset;

private:
    explicit FlatSpriteCollectionData(std::string name) : spriteCollectionName(std::move(name)) {}

    std::string spriteCollectionName;
    std::shared_ptr<const Atlas> atlas;
    std::set<const Referable*> renderRefs;
};
