#pragma once

#include "core/SingletonComponent.h"
#include "render/tmBatchedInstance.h"

#include <map>

// Joins meshes that share a root, a material and a place in the drawing order.
class tmBatchingManager : public SingletonComponent<tmBatchingManager>
{
public:
    static constexpr size_t DYNAMIC_BATCHING_LIMIT = 1024, VERTEX_LIMIT = 65535;
    static constexpr size_t VERTEX_PER_FRAME_LIMIT = 1; // so one mesh a frame, besides those in a hurry

    void OnAfterFrame() override { Flush(VERTEX_PER_FRAME_LIMIT); }

    tmBatchedInstance* BatchObject(tmBatchObject* object, Transform* root = nullptr); // none after a log line
    void RegisterModifiedBatchedInstance(tmBatchedInstance* instance);
    void Flush(size_t vertexBudget); // joins what has changed, until so many vertices are done

    // Joins what never moves below the root, for good: only the joined meshes stay.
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

    std::map<Group, std::vector<tmBatchedInstance*>> batchTable; // they take themselves out
    std::vector<Ref<tmBatchedInstance>> modifiedBatchInstances;

    REFLECT(tmBatchingManager)
};
