#pragma once

#include "core/AssetLink.h"
#include "engine/Component.h"
#include "engine/Maths.h"
#include "render/EffectType.h"

// Creates an effect on its object when the object is created.
class EffectSpawner : public Component
{
public:
    void OnCreate() override;

    // Returns null if `prefab` is null.
    SceneObject* InstantiatePrefab(const SceneObject* prefab, Transform* parent, Vector3 localPosition);
    void AddObject(SceneObject* object, Transform* parent, Vector3 localPosition);

    // Template values
    EffectType effectType{}; // None: `effect` is used instead
    AssetLink effect;
    Vector3 localPosition;

private:
    REFLECT(EffectSpawner, effectType, effect, localPosition)
};
