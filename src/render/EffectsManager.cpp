#include "render/EffectsManager.h"

#include "engine/Template.h"
#include "render/EffectsTable.h"

REFLECT_FIELDS(EffectsManager, availableEffects)

std::vector<EffectsManager::EffectSettings> EffectsManager::EffectsOfTable()
{
    std::vector<EffectSettings> available;
    for (const std::string& name : EffectsTable::Names())
        if (const auto type = EnumFromName<EffectType>(name))
            available.push_back({*type, AssetLink("effects/" + name)});
    return available;
}

// Reads the table now, because no file may be read during a match.
void EffectsManager::OnCreate()
{
    SingletonComponent::OnCreate();
    if (availableEffects.empty())
        availableEffects = EffectsOfTable();
}

AssetLink* EffectsManager::FindLink(EffectType type)
{
    if (const auto known = effectsPrefabs.find(type); known != effectsPrefabs.end())
        return &known->second;
    for (const EffectSettings& settings : availableEffects)
        if (settings.type == type)
            return &(effectsPrefabs[type] = settings.prefabLink);
    return nullptr;
}

SceneObject* EffectsManager::EffectPrefabByType(EffectType type)
{
    const AssetLink* link = FindLink(type);
    if (link && !link->IsEmpty())
        return link->GetAsset();
    CustomDebug::LogError("Effect link for type " + std::string(EnumName(type)) + " is not exist");
    return SceneObject::Create("FakeEffect");
}

SceneObject* EffectsManager::Play(EffectType type, Transform* place)
{
    SceneObject* effect = Instantiate(EffectPrefabByType(type), place);
    effect->SetLocalPosition({});
    return effect;
}
