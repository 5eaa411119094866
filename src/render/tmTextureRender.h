#pragma once

#include "engine/Component.h"
#include "render/tmManager.h"

class tmBatchObject;

class tmIRebuildable
{
public:
    virtual ~tmIRebuildable() = default;
    virtual void Rebuild() = 0;
};

// Gives the renderer on the same object a picture from a texture collection.
class tmTextureRenderBase : public Component, public tmIRebuildable
{
public:
    enum ModifiedFlags : uint32_t
    {
        ModifiedMesh = 1,
        ModifiedMaterial = 2,
        ModifiedUV1 = 4,
        ModifiedUV2 = 8
    };

    void OnEnable() override;
    void OnDisable() override;
    void Rebuild() override;
    void SetModifiedFlag(uint32_t flags); // Rebuild follows at the next tmManager::Flush

    tmTextureCollectionPlatform* MainTexCollection();
    tmTextureCollectionPlatform* LightmapCollection();
    void SetMainTexCollection(tmTextureCollectionPlatform* collection);
    void SetLightmapCollection(tmTextureCollectionPlatform* collection);

    // Template values
    std::shared_ptr<FlatMesh> mesh; // its UVs cover the whole picture; null: the renderer keeps its own mesh
    std::shared_ptr<Material> material;
    std::string mainTexCollectionGUID, mainTextureID;
    std::string lightmapCollectionGUID, lightmapTextureID;

protected:
    void UpdateMaterial();
    void BuildMesh();
    virtual std::shared_ptr<Material> MaterialInstance();
    std::string MaterialKey();
    const tmTextureDefenition* MainDefenition();

    uint32_t modifiedFlag = 0;

private:
    void SetCollection(Ref<tmTextureCollectionPlatform>& old, std::string& guid,
                       tmTextureCollectionPlatform* collection);

    Ref<tmTextureCollectionPlatform> mainTexCollection, lightmapCollection;
    std::shared_ptr<FlatMesh> sharedMesh; // the copy of `mesh` that is drawn

    REFLECT(tmTextureRenderBase, mesh, material, mainTexCollectionGUID, mainTextureID, lightmapCollectionGUID,
            lightmapTextureID)
};

// A plain mesh, which may be joined with others.
class tmTextureRender : public tmTextureRenderBase
{
public:
    void OnCreate() override;
    void OnDisable() override;
    void Rebuild() override;

private:
    Ref<tmBatchObject> batchObject;
    REFLECT(tmTextureRender)
};

// A joined mesh, whose UVs point into the atlas already.
class tmBatchRender : public tmTextureRenderBase
{
public:
    void Rebuild() override;

private:
    REFLECT(tmBatchRender)
};

// Particles that show one picture. Their shader gets the picture's place in the atlas through _MainTex_ST.
class tmParticleSystemRender : public tmTextureRenderBase
{
public:
    bool useRenderQueue = false; // true: renderQueue below replaces the material's
    int32_t renderQueue = 3000;

protected:
    std::shared_ptr<Material> MaterialInstance() override;

private:
    REFLECT(tmParticleSystemRender, useRenderQueue, renderQueue)
};
