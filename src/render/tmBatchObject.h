#pragma once

#include "render/FlatBaseMesh.h"

class tmBatchedInstance;

ENUM(tmBatchingType, None = 0, Dynamic = 1, Static = 4, Skinning = 8)

// Lets the mesh beside it be joined with others of its material, so that fewer pieces are drawn.
class tmBatchObject : public Component
{
public:
    void OnEnable() override;
    void OnDisable() override { Unbatch(); }

    void Batch();
    void Unbatch(); // but what was joined for good stays so
    void Rebuild();
    void MarkMeshModified();
    void SetUp(); // the kind that suits the mesh

    tmBatchingType BatchingType() const { return batchingType; }
    void SetBatchingType(tmBatchingType value);
    bool ForcedBatching() const { return forcedBatching; } // joined in the next frame, however much there is to do
    void SetForcedBatching(bool value) { forcedBatching = value; }
    Transform* Root() const { return root; } // joined only with what hangs below it; none: with all
    void SetRoot(Transform* value) { root = value; }

    bool Batched() const { return batched; } // a joined mesh draws it
    void SetBatched(bool value);
    tmBatchedInstance* BatchInstance() const; // may hold it a while before it draws it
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
