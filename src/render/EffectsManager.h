#pragma once

#include "core/AssetLink.h"
#include "core/SingletonComponent.h"
#include "render/EffectType.h"

#include <map>
#include <vector>

// Gives the template of an effect; whoever asks makes the copy.
class EffectsManager : public SingletonComponent<EffectsManager>
{
public:
    struct EffectSettings
    {
        EffectType type{};
        AssetLink prefabLink;
        REFLECT(EffectSettings, type, prefabLink)
    };

    void OnCreate() override;
    // A type that isn't available is logged and gives an empty new object.
    SceneObject* EffectPrefabByType(EffectType type);
    SceneObject* Play(EffectType type, Transform* place); // a copy there

    std::vector<EffectSettings> availableEffects; // the first of a type counts

private:
    static std::vector<EffectSettings> EffectsOfTable();
    AssetLink* FindLink(EffectType type);

    std::map<EffectType, AssetLink> effectsPrefabs; // what has been asked for

    REFLECT_IN_SOURCE(EffectsManager)
};
