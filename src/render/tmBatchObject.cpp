/*
 * Connects an object's mesh with the batch that draws it. Enabling, disabling and type changes end
 * in Unbatch and Batch, which pass the object to its tmBatchedInstance or to the
 * tmBatchingManager. The instance answers through SetBatchInstance when the object joins or
 * leaves, and through SetBatched once the joined mesh is built.
 */
#include "render/tmBatchObject.h"

#include "engine/SceneObject.h"
#include "render/SkinnedMeshRenderer.h"
#include "render/tmBatchingManager.h"
#include "render/tmTextureRender.h"

static bool MayLeave(tmBatchingType type)
{
    return type == tmBatchingType::Dynamic || type == tmBatchingType::Skinning;
}

tmBatchedInstance* tmBatchObject::BatchInstance() const { return batchInstance; }
void tmBatchObject::SetBatchInstance(tmBatchedInstance* instance) { batchInstance = instance; }

// An object with a tmTextureRender joins a batch later, in tmTextureRender::Rebuild.
void tmBatchObject::OnEnable()
{
    if (MayLeave(batchingType) && !Owner()->Get<tmTextureRenderBase>())
        Rebuild();
}

void tmBatchObject::Batch()
{
    auto* manager = tmBatchingManager::InstanceIfExist();
    if (manager && IsActiveAndEnabled() && batchingType != tmBatchingType::None && tmSettings::Instance()->batching)
        manager->BatchObject(this, root);
}

void tmBatchObject::Unbatch()
{
    // Remove sets batchInstance to null, which Batch needs afterwards, since BatchObject rejects
    // an object that still has an instance.
    if (MayLeave(batchingType) && batchInstance)
        batchInstance->Remove(this);
}

void tmBatchObject::Rebuild()
{
    Unbatch();
    Batch();
}

void tmBatchObject::MarkMeshModified()
{
    if (batchInstance)
        batchInstance->SetModified();
}

void tmBatchObject::SetUp()
{
    if (Owner()->Get<SkinnedMeshRenderer>())
        SetBatchingType(tmBatchingType::None);
    else if (Mesh())
        SetBatchingType(VertexCount() < tmBatchingManager::DYNAMIC_BATCHING_LIMIT ? tmBatchingType::Dynamic
                                                                                  : tmBatchingType::Static);
}

void tmBatchObject::SetBatchingType(tmBatchingType value)
{
    if (batchingType == value)
        return;
    // Must run before the type changes: with Static already set, Unbatch would do nothing and the
    // object would stay in its old batch.
    Unbatch();
    batchingType = value;
    Batch();
}

void tmBatchObject::SetBatched(bool value)
{
    if (batched == value)
        return;
    batched = value;
    // The object's own renderer is hidden while the joined mesh draws it, or it would be drawn
    // twice.
    if (Renderer* renderer = CachedRenderer())
        renderer->isVisible = !value;
}

std::shared_ptr<const Mesh> tmBatchObject::Mesh() const
{
    // A MeshRenderer decides alone, even if its mesh is null.
    if (const auto* renderer = Owner()->Get<MeshRenderer>())
        return renderer->mesh;
    auto* flat = Owner()->Get<FlatBaseMesh>();
    return flat ? flat->DrawnMesh() : nullptr;
}

std::shared_ptr<Material> tmBatchObject::Material() const
{
    if (auto* flat = Owner()->Get<FlatBaseMesh>())
        return flat->CurrentMaterial();
    return CachedRenderer() ? CachedRenderer()->material : nullptr;
}

size_t tmBatchObject::VertexCount() const
{
    const auto mesh = Mesh();
    return mesh ? mesh->vertices.size() : 0;
}
