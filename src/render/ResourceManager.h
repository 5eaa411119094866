#pragma once

#include "core/SingletonComponent.h"
#include "render/SpriteCollectionType.h"

#include <string>
#include <vector>

enum class CharacterNameType : int32_t;
class FlatSpriteCollectionData;

// Lets go of pictures that nobody shows, when a screen asks for it. A delay below 0 is at once.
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
    // What an excluded fighter needs stays, though others need it too.
    void UnloadEachCharacterSpriteCollections(const std::vector<CharacterNameType>& excludes, float delay = -1);
    void UnloadGeneralSpriteCollections(float delay = -1);
    void UnloadSkeletonSpriteCollections(float delay); // never at once; held ones too, which keep what they show
    void UnloadUnusedSpriteCollections(float delay = -1) { Unload(activeSpriteCollections, delay); } // of any kind

    const std::vector<std::string>& ActiveSpriteCollections() const { return activeSpriteCollections; }

    // Template values: the first follows from the table of fighters, the others stand in ResourceManager.json
    std::vector<CharacterSpriteCollection> charactersSpriteCollections;
    std::vector<GeneralSpriteCollection> generalSpriteCollections;
    std::vector<std::string> skeletonsSpiteCollections;

private:
    void Unload(std::vector<std::string> collections, float delay);
    void Collection_OnInitialize(FlatSpriteCollectionData* collection);
    void Collection_OnReset(FlatSpriteCollectionData* collection);
    void CustomGUI_OnDebugGUI();

    std::vector<std::string> activeSpriteCollections; // their plain names

    REFLECT_IN_SOURCE(ResourceManager)
};
