#pragma once

#include "core/AssetLink.h"
#include "engine/Component.h"
#include "engine/Maths.h"
#include "render/EffectType.h"

// Brings an effect along with its object.
class EffectSpawner : public Component
{
public:
    void OnCreate() override;

    SceneObject* InstantiatePrefab(const SceneObject* prefab, Transform* parent, Vector3 localPosition); // may be none
    void AddObject(SceneObject* object, Transform* parent, Vector3 localPosition);

    // Template values
    EffectType effectType{}; // None: the one below
    AssetLink effect;
    Vector3 localPosition;

private:
    REFLECT(EffectSpawner, effectType, effect, localPosition)
};
