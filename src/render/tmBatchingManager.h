#pragma once

#include "core/SingletonComponent.h"
#include "render/tmBatchedInstance.h"

#include <map>

// Joins meshes that share a root, a material and a place in the drawing order.
class tmBatchingManager : public SingletonComponent<tmBatchingManager>
{
public:
    static constexpr size_t DYNAMIC_BATCHING_LIMIT = 1024, VERTEX_LIMIT = 65535;
    static constexpr size_t VERTEX_PER_FRAME_LIMIT = 1; // so Flush usually rebuilds one mesh a frame

    void OnAfterFrame() override { Flush(VERTEX_PER_FRAME_LIMIT); }

    // Returns null and logs an error if the object can't be joined.
    tmBatchedInstance* BatchObject(tmBatchObject* object, Transform* root = nullptr);
    void RegisterModifiedBatchedInstance(tmBatchedInstance* instance);
    void Flush(size_t vertexBudget); // rebuilds changed meshes; the budget doesn't limit those with ForcedBatching

    // Joins the static objects below the root for good: the objects are destroyed, only the joined meshes stay.
    void StaticBatch(Transform* root);
    void Unbatch(Transform* root);

private:
    struct Group
    {
        const Transform* root;
        const Material* material;
        bool isSkinned;
        SortingLayer layer;
        int32_t order;
        auto operator<=>(const Group&) const = default;
    };
    tmBatchedInstance* MakeInstance(const tmBatchObject& object, const Group& group, Transform* root);
    void Instance_OnDestroy(tmBatchedInstance* instance);

    std::map<Group, std::vector<tmBatchedInstance*>> batchTable; // each instance is removed when it is destroyed
    std::vector<Ref<tmBatchedInstance>> modifiedBatchInstances;

    REFLECT(tmBatchingManager)
};
