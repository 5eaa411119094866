#include "render/tmTextureRender.h"

#include "engine/SceneObject.h"
#include "render/tmBatchObject.h"

void tmTextureRenderBase::OnEnable()
{
    for (auto* collection : {MainTexCollection(), LightmapCollection()})
        if (collection)
            collection->Add(this);
    SetModifiedFlag(modifiedFlag | ModifiedMaterial | (sharedMesh ? 0 : ModifiedMesh));
}

void tmTextureRenderBase::OnDisable()
{
    for (tmTextureCollectionPlatform* collection : {mainTexCollection.Get(), lightmapCollection.Get()})
        if (collection)
            collection->Remove(this);
}

void tmTextureRenderBase::SetModifiedFlag(uint32_t flags)
{
    if (flags != 0 && modifiedFlag == 0)
        tmManager::Instance()->AwaitRebuild(this);
    modifiedFlag = flags;
}

void tmTextureRenderBase::Rebuild()
{
    UpdateMaterial();
    BuildMesh();
}

// ---- Collections ----

tmTextureCollectionPlatform* tmTextureRenderBase::MainTexCollection()
{
    if (!mainTexCollection && !mainTexCollectionGUID.empty())
        mainTexCollection = tmManager::Instance()->GetMainTexPlatformCollection(mainTexCollectionGUID);
    return mainTexCollection;
}

tmTextureCollectionPlatform* tmTextureRenderBase::LightmapCollection()
{
    if (!lightmapCollection && !lightmapCollectionGUID.empty())
        lightmapCollection = tmManager::Instance()->GetLightmapPlatformCollection(lightmapCollectionGUID);
    return lightmapCollection;
}

void tmTextureRenderBase::SetCollection(Ref<tmTextureCollectionPlatform>& old, std::string& guid,
                                        tmTextureCollectionPlatform* collection)
{
    if (old.Get() == collection)
        return;
    if (old)
        old->Remove(this);
    if (collection && IsActiveAndEnabled())
        collection->Add(this);
    old = collection;
    guid = collection ? collection->CollectionGuid() : "";
    SetModifiedFlag(modifiedFlag | ModifiedMaterial);
}

void tmTextureRenderBase::SetMainTexCollection(tmTextureCollectionPlatform* collection)
{
    SetCollection(mainTexCollection, mainTexCollectionGUID, collection);
}

void tmTextureRenderBase::SetLightmapCollection(tmTextureCollectionPlatform* collection)
{
    SetCollection(lightmapCollection, lightmapCollectionGUID, collection);
}

const tmTextureDefenition* tmTextureRenderBase::MainDefenition()
{
    return MainTexCollection() ? mainTexCollection->GetTextureDefenitionByID(mainTextureID) : nullptr;
}

// ---- Material and mesh ----

std::string tmTextureRenderBase::MaterialKey()
{
    std::string key = "mat" + std::to_string(reinterpret_cast<uintptr_t>(material.get()));
    for (const auto* collection : {MainTexCollection(), LightmapCollection()})
        key += "/" + (collection ? collection->CollectionGuid() : "");
    return key;
}

std::shared_ptr<Material> tmTextureRenderBase::MaterialInstance()
{
    return tmManager::Instance()
        ->GetSharedMaterial(material, MainTexCollection(), LightmapCollection(), MaterialKey())
        .material;
}

void tmTextureRenderBase::UpdateMaterial()
{
    if (modifiedFlag & ModifiedMaterial && material)
        if (auto* renderer = Owner()->Get<Renderer>())
            renderer->material = MaterialInstance();
    modifiedFlag &= ~static_cast<uint32_t>(ModifiedMaterial);
}

void tmTextureRenderBase::BuildMesh()
{
    constexpr uint32_t meshFlags = ModifiedMesh | ModifiedUV1 | ModifiedUV2;
    const tmTextureDefenition* main = MainDefenition();
    if (mesh && main && modifiedFlag & meshFlags)
    {
        const auto* lightmap =
            LightmapCollection() ? lightmapCollection->GetTextureDefenitionByID(lightmapTextureID) : nullptr;
        sharedMesh = tmManager::Instance()->MeshInstance(mesh, main, lightmap);
        if (auto* renderer = Owner()->Get<MeshRenderer>())
            renderer->mesh = sharedMesh;
    }
    modifiedFlag &= ~meshFlags;
}

// ---- Derived classes ----

void tmTextureRender::OnCreate() { batchObject = Owner()->GetOrAdd<tmBatchObject>(); }

void tmTextureRender::OnDisable()
{
    if (batchObject)
        batchObject->Unbatch();
    tmTextureRenderBase::OnDisable();
}

void tmTextureRender::Rebuild()
{
    tmTextureRenderBase::Rebuild();
    if (batchObject)
        batchObject->Rebuild();
}

void tmBatchRender::Rebuild()
{
    UpdateMaterial();
    modifiedFlag = 0;
}

std::shared_ptr<Material> tmParticleSystemRender::MaterialInstance()
{
    const tmTextureDefenition* main = MainDefenition();
    const Rect area = main ? main->Area() : Rect{};
    const int32_t queue = useRenderQueue ? renderQueue : material->renderQueue;
    const auto [shared, isNew] =
        tmManager::Instance()->GetSharedMaterial(material, MainTexCollection(), LightmapCollection(),
                                                 MaterialKey() + "/" + std::to_string(queue) + "/" + mainTextureID);
    if (isNew)
    {
        shared->Set("_MainTex_ST", Vector4{area.width, area.height, area.x, area.y});
        shared->renderQueue = queue;
    }
    return shared;
}
