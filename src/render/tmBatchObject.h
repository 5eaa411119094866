#pragma once

#include "render/FlatBaseMesh.h"

class tmBatchedInstance;

ENUM(tmBatchingType, None = 0, Dynamic = 1, Static = 4, Skinning = 8)

// Lets the mesh on the same object be joined with others of the same material, so that fewer pieces are drawn.
class tmBatchObject : public Component
{
public:
    void OnEnable() override;
    void OnDisable() override { Unbatch(); }

    void Batch();
    void Unbatch(); // has no effect on static meshes
    void Rebuild();
    void MarkMeshModified();
    void SetUp(); // chooses the batching type that suits the mesh

    tmBatchingType BatchingType() const { return batchingType; }
    void SetBatchingType(tmBatchingType value);
    bool ForcedBatching() const { return forcedBatching; } // true: joined regardless of VERTEX_PER_FRAME_LIMIT
    void SetForcedBatching(bool value) { forcedBatching = value; }
    Transform* Root() const { return root; } // only objects with the same root are joined; may be null
    void SetRoot(Transform* value) { root = value; }

    bool Batched() const { return batched; } // true: drawn as part of a joined mesh
    void SetBatched(bool value);
    tmBatchedInstance* BatchInstance() const; // its batch, which may not be built yet; may be null
    void SetBatchInstance(tmBatchedInstance* instance);

    std::shared_ptr<const ::Mesh> Mesh() const; // may be none
    std::shared_ptr<::Material> Material() const; // may be none
    Renderer* CachedRenderer() const { return Owner()->Get<Renderer>(); }
    size_t VertexCount() const;

private:
    tmBatchingType batchingType{};
    Ref<Transform> root;
    Ref<tmBatchedInstance> batchInstance;
    bool batched = false, forcedBatching = false;

    REFLECT(tmBatchObject, batchingType, root)
};
