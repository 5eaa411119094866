/*
 * Collects objects as parts and builds one mesh from them. Add and Remove change only the list and
 * mark the instance as modified; the manager's Flush later calls Recombine, which sorts the parts,
 * converts their meshes to the instance's space, appends them and hides the originals. The skinned
 * variant then adds bones, in the same order as the appended meshes, so that its parts can go on
 * moving.
 */
#include "render/tmBatchedInstance.h"

#include "engine/SceneObject.h"
#include "render/JoinedMesh.h"
#include "render/tmBatchingManager.h"

#include <algorithm>

void tmBatchedInstance::OnCreate()
{
    // The skinned class supplies a SkinnedMeshRenderer here, on which the cast in Skin() relies.
    renderer = AddRenderer();
    renderer->mesh = std::make_shared<Mesh>();
}

void tmBatchedInstance::OnDestroy()
{
    // Shows the parts separately again. After KeepMesh there are no parts and no renderer left, so
    // this changes nothing and the mesh stays.
    Clear();
    OnDestroyEvent(this);
}

// ---- Parts ----

void tmBatchedInstance::Add(tmBatchObject* object)
{
    if (!object->Mesh() || object->BatchInstance() == this)
        return;
    object->SetBatchInstance(this);
    parts.emplace_back(object);
    orderDirty = true;
    SetModified();
}

void tmBatchedInstance::Remove(tmBatchObject* object)
{
    if (std::erase_if(parts, [object](const auto& part) { return part.Get() == object; }) == 0)
        return;
    object->SetBatched(false);
    object->SetBatchInstance(nullptr);
    SetModified();
}

void tmBatchedInstance::Clear()
{
    // Remove isn't used here, as it would erase from parts during the loop.
    for (const Ref<tmBatchObject>& part : parts)
        if (part)
        {
            part->SetBatched(false);
            part->SetBatchInstance(nullptr);
        }
    parts.clear();
    if (renderer)
        renderer->mesh = std::make_shared<Mesh>();
}

void tmBatchedInstance::KeepMesh()
{
    parts.clear();
    renderer = nullptr;
}

size_t tmBatchedInstance::VertexCount() const
{
    size_t count = 0;
    for (const Ref<tmBatchObject>& part : parts)
        count += part ? part->VertexCount() : 0;
    return count;
}

bool tmBatchedInstance::ForcedBatching() const
{
    return std::any_of(parts.begin(), parts.end(), [](const auto& part) { return part && part->ForcedBatching(); });
}

void tmBatchedInstance::SetModified()
{
    auto* manager = tmBatchingManager::InstanceIfExist();
    // Registers the instance once, however many changes follow, until Recombine resets the flag.
    // Without a manager the flag stays false, so a later change can still register.
    if (manager && !std::exchange(modified, true))
        manager->RegisterModifiedBatchedInstance(this);
}

void tmBatchedInstance::UpdatePosition(float z)
{
    if (shouldMove)
        GetTransform()->SetPosition(GetTransform()->Position() - Vector3{0, 0, z});
}

// ---- The joined mesh ----

void tmBatchedInstance::Recombine()
{
    // Null parts have to go first, because the sorting and the loop below use each part without a
    // test.
    std::erase(parts, nullptr);
    if (std::exchange(orderDirty, false)) // nearer parts are drawn later
        std::sort(parts.begin(), parts.end(), [](const auto& a, const auto& b) {
            // Ascending by negated z: a part at z 5 (-5) comes before one at z 2 (-2). At equal z,
            // the part created first is drawn first.
            return std::pair(-a->GetTransform()->Position().z, a->CreationNumber()) <
                   std::pair(-b->GetTransform()->Position().z, b->CreationNumber());
        });

    // Undoes what UpdatePosition has subtracted. It must happen before toInstance is computed, or
    // the vertices would be placed for the old position.
    GetTransform()->SetPosition({});
    const Matrix toInstance = GetTransform()->World().Inverse();
    std::vector<CombineEntry> entries;
    for (const Ref<tmBatchObject>& part : parts)
        if (const auto mesh = part->Mesh(); mesh && !mesh->vertices.empty())
            entries.push_back({part, mesh, toInstance * part->GetTransform()->World()});

    // Also called without entries, so that an empty mesh replaces the old one.
    Combine(entries);
    if (entries.empty())
        ClearMesh();
    else
        PostRecombine(entries);
    modified = false;
}

void tmBatchedInstance::Combine(const std::vector<CombineEntry>& entries)
{
    auto joined = std::make_shared<Mesh>();
    for (const auto& [part, mesh, matrix] : entries)
    {
        const auto* own = part->Owner()->Get<MeshRenderer>();
        AppendMesh(*joined, *mesh, matrix, own ? own->color : Color::White());
        part->SetBatched(true);
    }
    joined->RecalculateBounds();
    renderer->mesh = joined;
}

// ---- With bones ----

void tmSkinnedBatchedInstance::PostRecombine(const std::vector<CombineEntry>& entries)
{
    SkinnedMeshRenderer& skin = Skin();
    skin.bones.clear();
    skin.bindPoses.clear();
    skin.boneWeights.clear();
    for (const auto& [part, mesh, toInstance] : entries)
    {
        // The part's bones are appended after those of earlier parts. If these brought 3 bones,
        // the part's own bone 2 becomes bone 5.
        const auto firstBone = static_cast<uint16_t>(skin.bones.size());
        const Matrix toPart = toInstance.Inverse();
        const auto* own = part->Owner()->Get<SkinnedMeshRenderer>();
        if (!own)
        {
            // A part without a skin gets its transform as its single bone. The bind pose takes
            // joined vertices back to the part's space, from where the bone moves them to wherever
            // the part is now.
            skin.bones.emplace_back(part->GetTransform());
            skin.bindPoses.push_back(toPart);
            // Each vertex of the part follows that one bone with weight 1. There must be an entry
            // for every appended vertex, or the weights of later parts would shift.
            skin.boneWeights.resize(skin.boneWeights.size() + mesh->vertices.size(), {{firstBone}, {1}});
            continue;
        }
        skin.bones.insert(skin.bones.end(), own->bones.begin(), own->bones.end());
        // Joined vertices first return to the part's space, where the original bind pose applies.
        for (const Matrix& pose : own->bindPoses)
            skin.bindPoses.push_back(pose * toPart);
        for (BoneWeight weight : own->boneWeights)
        {
            for (uint16_t& bone : weight.bones)
                bone = static_cast<uint16_t>(bone + firstBone);
            skin.boneWeights.push_back(weight);
        }
    }
    skin.localBounds = skin.mesh->bounds;
    skin.isVisible = true;
}

// Parts move without a Recombine, so the bounds are gathered anew from their present positions.
// The sum is in world coordinates until the instance's position is subtracted.
void tmSkinnedBatchedInstance::OnFrame()
{
    Bounds bounds;
    for (const Ref<tmBatchObject>& part : Parts())
        if (part && part->Batched())
        {
            const Bounds own = part->Mesh()->bounds;
            bounds.Encapsulate(Bounds{own.centre + part->GetTransform()->Position(), own.extents});
        }
    bounds.centre = bounds.centre - GetTransform()->Position();
    Skin().localBounds = bounds;
}

// Nothing is left to draw, so the renderer is hidden; PostRecombine shows it again when parts
// return.
void tmSkinnedBatchedInstance::ClearMesh()
{
    SkinnedMeshRenderer& skin = Skin();
    skin.bones.clear();
    skin.bindPoses.clear();
    skin.boneWeights.clear();
    skin.isVisible = false;
}
