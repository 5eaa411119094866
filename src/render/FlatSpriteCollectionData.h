#pragma once

#include "engine/Event.h"
#include "engine/Material.h"
#include "render/FlatSliceBordersCollector.h"

#include <set>

// The pictures of one atlas by number and name. The atlas is loaded when it is first needed and let go when nobody
// holds the collection; a picture that is still shown keeps its texture alive in any case.
class FlatSpriteCollectionData
{
public:
    static FlatSpriteCollectionData& Get(const std::string& atlasName); // "interface"; the same for everybody

    const std::string& SpriteCollectionName() const { return spriteCollectionName; }
    const std::shared_ptr<const Atlas>& Inst(); // empty after a log line if there is no such atlas
    bool IsLoaded() const { return atlas != nullptr; }
    std::vector<std::shared_ptr<Material>> MaterialInsts(); // what its pictures are drawn with
    void ResetPlatformData();

    // Who shows a picture of it. The same holder counts once.
    void AddRetainCount(const Referable* holder) { renderRefs.insert(holder); }
    void RemoveRetainCount(const Referable* holder) { renderRefs.erase(holder); }
    int32_t RetainCount() const { return static_cast<int32_t>(renderRefs.size()); }

    int32_t Count();
    bool IsValidSpriteId(int32_t id) { return id >= 0 && id < Count(); }
    const AtlasRegion* GetSpriteDefinition(std::string_view name); // none of that name: empty
    const AtlasRegion* FirstValidDefinition();
    int32_t GetSpriteIdByName(std::string_view name, int32_t fallback = 0);
    std::string GetNameForSpriteID(int32_t id); // empty for a wrong one
    FlatSliceBorders GetSliceBordersForSrite(int32_t id);

    static inline Event<FlatSpriteCollectionData*> OnSpriteCollectionInitialize, OnSpriteCollectionReset;

private:
    explicit FlatSpriteCollectionData(std::string name) : spriteCollectionName(std::move(name)) {}

    std::string spriteCollectionName;
    std::shared_ptr<const Atlas> atlas;
    std::set<const Referable*> renderRefs;
};
