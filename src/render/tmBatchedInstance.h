#pragma once

#include "render/SkinnedMeshRenderer.h"
#include "render/tmBatchObject.h"

// Objects joined to one mesh, on an object of its own. It is built anew after a change, before the next drawing.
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
    void Clear(); // its objects draw themselves again
    void KeepMesh(); // for good: the parts may go
    void Recombine();
    void SetModified();
    void UpdatePosition(float z); // backwards, if it may move

    size_t VertexCount() const;
    bool ForcedBatching() const; // one of its objects is in a hurry
    const std::vector<Ref<tmBatchObject>>& Parts() const { return parts; }
    MeshRenderer* CachedRenderer() const { return renderer; }

    bool shouldMove = false; // it belongs to nobody else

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

// Its parts move without a new mesh: each is a bone.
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
