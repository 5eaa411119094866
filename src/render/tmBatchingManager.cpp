/*
 * Assigns objects to batches and decides when their meshes are rebuilt. BatchObject looks in
 * batchTable for an instance of the same group with room, or has MakeInstance create one. Changed
 * instances register themselves and wait for Flush, which spreads the work over frames by a vertex
 * budget. StaticBatch takes the same path but flushes without a limit, then removes the instances
 * and the source objects and leaves the joined meshes.
 */
#include "render/tmBatchingManager.h"

#include "core/BoolText.h"
#include "render/tmTextureRender.h"

#include <algorithm>
#include <limits>
#include <set>

tmBatchedInstance* tmBatchingManager::BatchObject(tmBatchObject* object, Transform* root)
{
    const Renderer* renderer = object->CachedRenderer();
    const std::shared_ptr<Material> material = object->Material();
    // An object must leave its batch before it can join another.
    if (object->BatchInstance() || !object->Mesh() || !material)
    {
        CustomDebug::LogError("invalid batch object : " + object->Owner()->Name() +
                                  "  reason: instance:" + BoolText(object->BatchInstance()) +
                                  ", mesh:" + BoolText(!object->Mesh()) + ", material:" + BoolText(!material),
                              object->Owner());
        return nullptr;
    }

    Transform* parent = root ? root : GetTransform();
    // Materials are compared by address, so two equal copies end up in different batches. Skinned
    // objects are kept apart because they need a tmSkinnedBatchedInstance.
    const Group group{parent, material.get(), object->BatchingType() == tmBatchingType::Skinning,
                      renderer->sortingLayer, renderer->sortingOrder};
    const std::vector<tmBatchedInstance*>& instances = batchTable[group];
    const auto found = std::find_if(instances.begin(), instances.end(), [object](const tmBatchedInstance* instance) {
        // The sum must stay below the limit: a batch of 65000 vertices takes an object of 534, but
        // not one of 535.
        return !instance->IsDestroyed() && instance->VertexCount() + object->VertexCount() < VERTEX_LIMIT;
    });
    tmBatchedInstance* instance = found == instances.end() ? MakeInstance(*object, group, parent) : *found;
    if (found == instances.end())
        instance->shouldMove = !root;
    instance->Add(object);
    return instance;
}

tmBatchedInstance* tmBatchingManager::MakeInstance(const tmBatchObject& object, const Group& group, Transform* root)
{
    const std::shared_ptr<Material> material = object.Material();
    const std::string picture = material->MainTexture() ? material->MainTexture()->Name() : "";
    // Placed below the root, so that StaticBatch and Unbatch find the instance among the root's
    // children.
    SceneObject* place =
        SceneObject::Create("Batch_" + root->Object()->Name() + "_" + picture + "_" + BoolText(group.isSkinned), root);
    place->SetLayer(object.Owner()->Layer());
    tmBatchedInstance* instance =
        group.isSkinned ? place->Add<tmSkinnedBatchedInstance>() : place->Add<tmBatchedInstance>();

    MeshRenderer& renderer = *instance->CachedRenderer();
    renderer.material = material;
    renderer.sortingLayer = group.layer;
    renderer.sortingOrder = group.order;
    if (const auto* texture = object.Owner()->Get<tmTextureRenderBase>())
    {
        // The render gets its material and collection GUIDs while the place is inactive, so they
        // are set before it becomes active.
        place->SetActive(false);
        auto* render = place->Add<tmBatchRender>(); // keeps the atlas loaded
        render->material = texture->material;
        render->mainTexCollectionGUID = texture->mainTexCollectionGUID;
        render->lightmapCollectionGUID = texture->lightmapCollectionGUID;
        place->SetActive(true);
    }
    batchTable[group].push_back(instance);
    instance->OnDestroyEvent += {this, &tmBatchingManager::Instance_OnDestroy};
    return instance;
}

void tmBatchingManager::Instance_OnDestroy(tmBatchedInstance* instance)
{
    // The instance doesn't know its group, so each list is searched. Emptied lists stay in the
    // table.
    for (auto& [group, instances] : batchTable)
        std::erase(instances, instance);
}

// ---- Joining ----

void tmBatchingManager::RegisterModifiedBatchedInstance(tmBatchedInstance* instance)
{
    modifiedBatchInstances.emplace_back(instance);
}

void tmBatchingManager::Flush(size_t vertexBudget)
{
    size_t joined = 0;
    // The list is emptied before the loop, so that postponed instances can be added to it again
    // meanwhile.
    for (const Ref<tmBatchedInstance>& instance : std::exchange(modifiedBatchInstances, {}))
    {
        if (!instance)
            continue;
        const bool isForced = instance->ForcedBatching();
        // The budget is checked before a rebuild, not against its size. With a budget of 1, a
        // batch of 300 vertices is still rebuilt, and the next unforced one waits. Forced batches
        // neither wait nor use up the budget.
        if (!isForced && joined >= vertexBudget)
        {
            modifiedBatchInstances.push_back(instance); // for the next Flush
            continue;
        }
        instance->Recombine();
        if (!isForced)
            joined += instance->VertexCount();
    }
}

// ---- Static batching ----

static std::string Without(std::string text, std::string_view part)
{
    // The search goes on at the cut, so a match formed across it remains: "a_Ba_Batchtch" without
    // "_Batch" gives "a_Batch".
    for (size_t at = text.find(part); at != text.npos; at = text.find(part, at))
        text.erase(at, part.size());
    return text;
}

void tmBatchingManager::StaticBatch(Transform* root)
{
    constexpr size_t longestName = 120;
    SceneObject* top = root->Object();
    // Renders that still wait must be rebuilt first, or the objects would be joined without their
    // current meshes and materials.
    tmManager::Instance()->Flush(top->GetAllInChildren<tmTextureRenderBase>());

    std::vector<tmBatchObject*> objects = top->GetAllInChildren<tmBatchObject>();
    std::erase_if(objects, [](const auto* object) { return object->BatchingType() != tmBatchingType::Static; });
    for (tmBatchObject* object : objects)
        if (!object->BatchInstance())
            BatchObject(object, root);
    // Nothing may be postponed here, since KeepMesh below drops the parts a later rebuild would
    // need. Waiting instances outside the root are rebuilt too.
    Flush(std::numeric_limits<size_t>::max());

    std::set<std::string> names;
    for (tmBatchedInstance* instance : top->GetAllInChildren<tmBatchedInstance>())
    {
        SceneObject* place = instance->Owner();
        std::string name = top->Name() + "_" + Without(Without(place->Name(), "_Batch"), "_batch");
        name.resize(std::min(name.size(), longestName));
        // A name already used gets the vertex count as an ending. This is added after the cut, so
        // the result can exceed 120 characters.
        place->SetName(names.insert(name).second ? name : name + "_" + std::to_string(instance->VertexCount()));
        // Must come before Destroy, whose Clear would otherwise replace the joined mesh with an
        // empty one.
        instance->KeepMesh();
        instance->Destroy();
    }
    for (tmBatchObject* object : objects)
        object->Owner()->Destroy();
    Texture::ForgetUnused();
}

void tmBatchingManager::Unbatch(Transform* root)
{
    // The emptied instances stay in batchTable and, with 0 vertices, can take new objects of their
    // group.
    for (tmBatchedInstance* instance : root->Object()->GetAllInChildren<tmBatchedInstance>())
        instance->Clear();
}
