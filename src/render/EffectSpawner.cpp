#include "render/EffectSpawner.h"

#include "engine/Template.h"
#include "render/EffectsManager.h"

void EffectSpawner::OnCreate()
{
    const SceneObject* prefab =
        effectType != EffectType::None ? EffectsManager::Instance()->EffectPrefabByType(effectType) : effect.GetAsset();
    InstantiatePrefab(prefab, GetTransform(), localPosition);
}

SceneObject* EffectSpawner::InstantiatePrefab(const SceneObject* prefab, Transform* parent, Vector3 position)
{
    if (!prefab)
        return nullptr;
    SceneObject* instance = Instantiate(prefab);
    AddObject(instance, parent, position);
    instance->SetLocalScale(prefab->LocalScale());
    return instance;
}

void EffectSpawner::AddObject(SceneObject* object, Transform* parent, Vector3 position)
{
    object->SetParent(parent);
    object->SetLocalPosition(position);
    object->SetLocalRotation({});
}
