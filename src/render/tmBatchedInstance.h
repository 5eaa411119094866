#pragma once

#include "render/SkinnedMeshRenderer.h"
#include "render/tmBatchObject.h"

// Joins several objects into one mesh, on a scene object of its own. tmBatchingManager rebuilds it after changes.
class tmBatchedInstance : public Component
{
public:
    static inline Event<tmBatchedInstance*> OnActivated, OnDisabled;
    Event<tmBatchedInstance*> OnDestroyEvent;

    void OnCreate() override;
    void OnEnable() override { OnActivated(this); }
    void OnDisable() override { OnDisabled(this); }
    void OnDestroy() override;

    void Add(tmBatchObject* object);
    void Remove(tmBatchObject* object);
    void Clear(); // its objects are drawn separately again
    void KeepMesh(); // the mesh then remains when the parts and this component are destroyed
    void Recombine();
    void SetModified();
    void UpdatePosition(float z); // subtracts z from the position, if shouldMove is set

    size_t VertexCount() const;
    bool ForcedBatching() const; // true if it is set for at least one part
    const std::vector<Ref<tmBatchObject>>& Parts() const { return parts; }
    MeshRenderer* CachedRenderer() const { return renderer; }

    bool shouldMove = false; // set if tmBatchingManager::BatchObject got no root

protected:
    struct CombineEntry
    {
        tmBatchObject* part;
        std::shared_ptr<const Mesh> mesh;
        Matrix toInstance;
    };
    virtual MeshRenderer* AddRenderer() { return Owner()->Add<MeshRenderer>(); }
    virtual void PostRecombine(const std::vector<CombineEntry>&) {}
    virtual void ClearMesh() {}

private:
    void Combine(const std::vector<CombineEntry>& entries);

    std::vector<Ref<tmBatchObject>> parts;
    Ref<MeshRenderer> renderer;
    bool modified = false, orderDirty = false;

    REFLECT(tmBatchedInstance)
};

// A batch whose parts can move without a new mesh being built, since each part has its own bones.
class tmSkinnedBatchedInstance : public tmBatchedInstance
{
public:
    void OnFrame() override;

protected:
    MeshRenderer* AddRenderer() override { return Owner()->Add<SkinnedMeshRenderer>(); }
    void PostRecombine(const std::vector<CombineEntry>& entries) override;
    void ClearMesh() override;

private:
    SkinnedMeshRenderer& Skin() const { return static_cast<SkinnedMeshRenderer&>(*CachedRenderer()); }
    REFLECT(tmSkinnedBatchedInstance)
};
