#pragma once

#include "engine/SceneObject.h"

class DrawList;
class Shader;
enum class SortingLayer : int32_t;

class GameObjectExtension
{
public:
    // The component on the nearest active ancestor that has it.
    template <class T>
    static T* GetComponentOnlyInParent(const SceneObject* object)
    {
        for (const Transform* at = object->Parent(); at; at = at->Parent())
            if (T* found = at->Object()->IsActive() ? at->Object()->Get<T>() : nullptr)
                return found;
        return nullptr;
    }

    // The object's own component, added if there is none. `cached` keeps it for the next call.
    template <class T>
    static T* GetRequiredComponent(SceneObject* object, Ref<T>& cached)
    {
        if (!cached)
            cached = object->GetOrAdd<T>();
        return cached;
    }

    static void SetSortingLayerRecursively(const SceneObject* object, SortingLayer layer);
    static void RaiseSortingOrderRecursively(const SceneObject* object, int32_t by); // keeps the order among its parts

    // Draws the object and its descendants once more, except particles, lines and trails. Each renderer is turned and
    // scaled about its own position. To be called from a renderer's Draw.
    static void Render(DrawList& list, const SceneObject* object, Vector3 position, const Quaternion& rotation,
                       Vector3 scale = {1, 1, 1});
    static inline std::shared_ptr<const Shader> replaceShader; // the shader for Render; null: each material's own
};
