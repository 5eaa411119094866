#pragma once

#include "engine/SceneObject.h"

class DrawList;
class Shader;
enum class SortingLayer : int32_t;

// What a scene object doesn't offer by itself.
class GameObjectExtension
{
public:
    // On the nearest active object above it.
    template <class T>
    static T* GetComponentOnlyInParent(const SceneObject* object)
    {
        for (const Transform* at = object->Parent(); at; at = at->Parent())
            if (T* found = at->Object()->IsActive() ? at->Object()->Get<T>() : nullptr)
                return found;
        return nullptr;
    }

    // Its own component, added if there is none, and remembered by the caller.
    template <class T>
    static T* GetRequiredComponent(SceneObject* object, Ref<T>& cached)
    {
        if (!cached)
            cached = object->GetOrAdd<T>();
        return cached;
    }

    static void SetSortingLayerRecursively(const SceneObject* object, SortingLayer layer);
    static void RaiseSortingOrderRecursively(const SceneObject* object, int32_t by); // keeps the order among its parts

    // Draws all shapes below the object once more, each turned and scaled about its own place; for a renderer's Draw.
    static void Render(DrawList& list, const SceneObject* object, Vector3 position, const Quaternion& rotation,
                       Vector3 scale = {1, 1, 1});
    static inline std::shared_ptr<const Shader> replaceShader; // what Render draws with; none: each material's own
};
