/*
 * Gathers atlas names from the template lists, drops those that must stay, and hands them to
 * Unload, which frees each collection that has no users at that moment. Skeleton atlases take
 * their own path, without the check for users. The two collection events subscribed in OnEnable
 * keep activeSpriteCollections up to date, and that list is what UnloadUnusedSpriteCollections
 * works on.
 */
#include "render/ResourceManager.h"

#include "core/CharacterNameType.h"
#include "core/CustomGUI.h"
#include "core/GUI.h"
#include "core/Json.h"
#include "core/Scheduler.h"
#include "render/FlatSpriteCollectionData.h"

#include <algorithm>

// activeSpriteCollections is left out because it is run-time state, built from the events.
REFLECT_FIELDS(ResourceManager, charactersSpriteCollections, generalSpriteCollections, skeletonsSpiteCollections)

void ResourceManager::OnEnable()
{
    ListenWhileEnabled(FlatSpriteCollectionData::OnSpriteCollectionInitialize,
                       &ResourceManager::Collection_OnInitialize);
    ListenWhileEnabled(FlatSpriteCollectionData::OnSpriteCollectionReset, &ResourceManager::Collection_OnReset);
    ListenWhileEnabled(CustomGUI::OnDebugGUI, &ResourceManager::CustomGUI_OnDebugGUI);
}

// Whether a collection is in use is checked only after the delay.
void ResourceManager::Unload(std::vector<std::string> names, float delay)
{
    // The lambda owns its copy of the names. A reset that raises OnSpriteCollectionReset changes
    // activeSpriteCollections in the middle of this loop, which would break iteration over the
    // member itself.
    const auto unload = [names = std::move(names)] {
        for (const std::string& name : names)
            if (auto& collection = FlatSpriteCollectionData::Get(name); collection.RetainCount() == 0)
                collection.ResetPlatformData();
    };
    // A delay of 0 still goes through the scheduler; only a negative one runs inside this call.
    if (delay < 0)
        unload();
    else
        Scheduler::Instance()->CallMethodWithDelay(this, unload, delay);
}

// Keeps duplicates: an atlas shared by two entries is then just checked twice.
static void Append(std::vector<std::string>& all, const std::vector<std::string>& more)
{
    all.insert(all.end(), more.begin(), more.end());
}

void ResourceManager::UnloadCharacterSpriteCollections(CharacterNameType characterType, float delay)
{
    std::vector<std::string> own;
    // Goes through the whole list, so several entries for one fighter are all collected.
    for (const auto& entry : charactersSpriteCollections)
        if (entry.characterType == characterType)
            Append(own, entry.spriteCollections);
    Unload(std::move(own), delay);
}

void ResourceManager::UnloadEachCharacterSpriteCollections(const std::vector<CharacterNameType>& excludes, float delay)
{
    std::vector<std::string> needed, others;
    for (const auto& entry : charactersSpriteCollections)
    {
        const bool isExcluded = std::find(excludes.begin(), excludes.end(), entry.characterType) != excludes.end();
        Append(isExcluded ? needed : others, entry.spriteCollections);
    }
    // Fighters can share atlases. If an excluded fighter has {x, y} and another has {y, z},
    // `others` starts as {y, z} and only z is unloaded.
    std::erase_if(
        others, [&](const std::string& name) { return std::find(needed.begin(), needed.end(), name) != needed.end(); });
    Unload(std::move(others), delay);
}

void ResourceManager::UnloadGeneralSpriteCollections(float delay)
{
    std::vector<std::string> all;
    for (const auto& entry : generalSpriteCollections)
        Append(all, entry.spriteCollections);
    Unload(std::move(all), delay);
}

void ResourceManager::UnloadSkeletonSpriteCollections(float delay)
{
    // Copies the template list, so changes made to it during the delay have no effect on this
    // call.
    const auto unload = [names = skeletonsSpiteCollections] {
        for (const std::string& name : names)
            FlatSpriteCollectionData::Get(name).ResetPlatformData();
    };
    // A delay of -1, which means "at once" elsewhere, becomes 0 here.
    Scheduler::Instance()->CallMethodWithDelay(this, unload, std::max(delay, 0.0f));
}

// "City@2x" and "City@4x" are one collection.
static std::string PlainName(std::string name)
{
    // "City@4x" has no "@2x"; "@4x" is found at 4 and three characters go, leaving "City". A name
    // without a suffix is returned unchanged, since erasing at npos would throw.
    for (const std::string_view platform : {"@2x", "@4x"})
        if (const size_t at = name.find(platform); at != name.npos)
            name.erase(at, platform.size());
    return name;
}

void ResourceManager::Collection_OnInitialize(FlatSpriteCollectionData* collection)
{
    // Both resolutions give the same plain name, so the search keeps it from being listed twice.
    const std::string name = PlainName(collection->SpriteCollectionName());
    if (std::find(activeSpriteCollections.begin(), activeSpriteCollections.end(), name) ==
        activeSpriteCollections.end())
        activeSpriteCollections.push_back(name);
}

void ResourceManager::Collection_OnReset(FlatSpriteCollectionData* collection)
{
    // Does nothing if the name isn't listed.
    std::erase(activeSpriteCollections, PlainName(collection->SpriteCollectionName()));
}

void ResourceManager::CustomGUI_OnDebugGUI()
{
    if (GUI::Button({100, 0, 100, 100}, "Collections"))
        CustomDebug::Log(JsonConvert::SerializeObject(activeSpriteCollections));
}
