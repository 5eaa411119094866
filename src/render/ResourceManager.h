#pragma once

#include "core/SingletonComponent.h"
#include "render/SpriteCollectionType.h"

#include <string>
#include <vector>

enum class CharacterNameType : int32_t;
class FlatSpriteCollectionData;

// Unloads atlases that no sprite uses any more. Delays are in seconds; a negative one unloads at once.
class ResourceManager : public SingletonComponent<ResourceManager>
{
public:
    struct CharacterSpriteCollection
    {
        CharacterNameType characterType{};
        std::vector<std::string> spriteCollections; // atlases
        REFLECT(CharacterSpriteCollection, characterType, spriteCollections)
    };
    struct GeneralSpriteCollection
    {
        SpriteCollectionType spriteCollectionType{};
        std::vector<std::string> spriteCollections;
        REFLECT(GeneralSpriteCollection, spriteCollectionType, spriteCollections)
    };

    void OnEnable() override;

    void UnloadCharacterSpriteCollections(CharacterNameType characterType, float delay = -1);
    // Unloads the atlases of all fighters, except those that a fighter in `excludes` needs.
    void UnloadEachCharacterSpriteCollections(const std::vector<CharacterNameType>& excludes, float delay = -1);
    void UnloadGeneralSpriteCollections(float delay = -1);
    // Never unloads at once. Also unloads atlases in use; pictures that are shown stay visible.
    void UnloadSkeletonSpriteCollections(float delay);
    void UnloadUnusedSpriteCollections(float delay = -1) { Unload(activeSpriteCollections, delay); } // of any kind

    const std::vector<std::string>& ActiveSpriteCollections() const { return activeSpriteCollections; }

    // Template values. The first list is filled from the table of fighters, the others come from ResourceManager.json.
    std::vector<CharacterSpriteCollection> charactersSpriteCollections;
    std::vector<GeneralSpriteCollection> generalSpriteCollections;
    std::vector<std::string> skeletonsSpiteCollections;

private:
    void Unload(std::vector<std::string> collections, float delay);
    void Collection_OnInitialize(FlatSpriteCollectionData* collection);
    void Collection_OnReset(FlatSpriteCollectionData* collection);
    void CustomGUI_OnDebugGUI();

    std::vector<std::string> activeSpriteCollections; // names without "@2x" or "@4x"

    REFLECT_IN_SOURCE(ResourceManager)
};
