#pragma once

#include "core/AssetLink.h"
#include "core/SingletonComponent.h"
#include "render/EffectType.h"

#include <map>
#include <vector>

// Finds the template of an effect by its type.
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
    // Returns the template. If the type isn't available, logs an error and returns a new, empty object.
    SceneObject* EffectPrefabByType(EffectType type);
    SceneObject* Play(EffectType type, Transform* place); // creates a copy as a child of `place`

    std::vector<EffectSettings> availableEffects; // if a type occurs twice, the first entry is used

private:
    static std::vector<EffectSettings> EffectsOfTable();
    AssetLink* FindLink(EffectType type);

    std::map<EffectType, AssetLink> effectsPrefabs; // those requested so far

    REFLECT_IN_SOURCE(EffectsManager)
};
