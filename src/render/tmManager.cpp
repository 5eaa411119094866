/*
 * Provides atlases, materials and mesh copies from maps, so that renders asking for the same thing
 * share it. Collections are found by GUID and platform, and materials keep track of their
 * collections so that loading or unloading an atlas reaches them. Mesh copies have their UVs moved
 * into the atlas and live only as long as somebody uses them. Renders that changed wait in
 * modifiedRenders until a Flush rebuilds them.
 */
#include "render/tmManager.h"

#include "render/tmTextureRender.h"

#include <algorithm>
#include <filesystem>

void tmManager::OnCreate()
{
    SingletonComponent::OnCreate();
    tmSettings& settings = *tmSettings::Instance();
    if (!settings.isAtlasesPreloadEnabled)
        return;
    // No fallback is used here: a collection that lacks the current platform isn't preloaded.
    for (const tmTextureCollection& collection : Table<tmTextureCollection>::Get("texture_collections.json"))
        if (auto* loaded = GetPlatformCollection(collection.collectionGuid, settings.CurrentPlatform()))
        {
            loaded->LoadTexture();
            CustomDebug::LogFormat("Texture preload for {0}", {loaded->Name()});
        }
}

void tmManager::Clear()
{
    // Materials still in use elsewhere live on, but are no longer updated when an atlas loads or
    // unloads. Collections and waiting renders are kept.
    materialMap.clear();
    meshMap.clear();
    destroyedMeshes.clear();
}

// ---- Collections ----

std::string tmManager::PlatformlessPath(std::string name)
{
    // Removes the first occurrence of each platform's postfix, wherever it stands in the name.
    for (const tmPlatform& platform : tmSettings::Instance()->allPlatfrorms())
        if (const size_t at = name.find(platform.postfix); at != name.npos)
            name.erase(at, platform.postfix.size());
    return name;
}

std::string tmManager::PathForPlatform(const std::string& path, const tmPlatform& platform)
{
    // The extension is taken off so that the postfix can go before it: "city.tm" becomes "city",
    // then "city" + "@hd" + ".tm". An old postfix is removed first, so they don't pile up.
    std::filesystem::path result(PlatformlessPath(path));
    const std::string ending = result.extension().string();
    result.replace_extension();
    return result.string() + platform.postfix + ending;
}

tmTextureCollectionPlatform* tmManager::GetPlatformCollection(const std::string& guid, const tmPlatform& platform)
{
    // The GUID may come with or without a postfix, as both lead to the same key. A failed search
    // leaves a null entry, and the next call searches again.
    std::unique_ptr<tmTextureCollectionPlatform>& known = collectionMap[PathForPlatform(guid, platform)];
    if (known)
        return known.get();
    for (const tmTextureCollection& collection : Table<tmTextureCollection>::Get("texture_collections.json"))
        for (const tmTextureCollection::PlatformRef& one : collection.platforms)
            if (collection.collectionGuid == PlatformlessPath(guid) && one.platform == platform.name)
                known = std::make_unique<tmTextureCollectionPlatform>(collection, one);
    return known.get();
}

tmTextureCollectionPlatform* tmManager::GetPlatformCollectionWithFallback(const std::string& guid,
                                                                          const tmPlatform& platform)
{
    if (auto* collection = GetPlatformCollection(guid, platform))
        return collection;
    // The other platforms are tried in the order of the settings. The result belongs to
    // collectionMap, not to the caller.
    for (const tmPlatform& other : tmSettings::Instance()->allPlatfrorms())
        if (auto* collection = GetPlatformCollection(guid, other))
            return collection;
    return nullptr;
}

tmTextureCollectionPlatform* tmManager::GetMainTexPlatformCollection(const std::string& guid)
{
    return GetPlatformCollectionWithFallback(guid, tmSettings::Instance()->CurrentPlatform());
}

tmTextureCollectionPlatform* tmManager::GetLightmapPlatformCollection(const std::string& guid)
{
    return GetPlatformCollectionWithFallback(guid, tmSettings::Instance()->LightmapPlatform());
}

// ---- Materials ----

static const Material::InputId lightmapInput = Material::Id("_Lightmap");

tmManager::SharedMaterial tmManager::GetSharedMaterial(const std::shared_ptr<Material>& source,
                                                       tmTextureCollectionPlatform* main,
                                                       tmTextureCollectionPlatform* lightmap, const std::string& key)
{
    // Only the key decides: a known key returns the existing material, whatever source and
    // collections are passed.
    KnownMaterial& known = materialMap[key];
    if (known.material)
        return {known.material, false};
    // Works on a copy, so the source keeps its own textures. Both collections are remembered for
    // the two methods below.
    known = {source, std::make_shared<Material>(*source), main, lightmap};
    if (main)
        known.material->SetMainTexture(main->Atlas());
    if (lightmap)
        known.material->Set(lightmapInput, lightmap->Atlas());
    return {known.material, true};
}

void tmManager::TextureLoadedForCollection(const tmTextureCollectionPlatform* collection)
{
    for (const auto& [key, known] : materialMap)
    {
        // Two separate tests, since one collection can supply both the picture and the lightmap of
        // a material.
        if (known.main == collection)
            known.material->SetMainTexture(collection->Atlas());
        if (known.lightmap == collection)
            known.material->Set(lightmapInput, collection->Atlas());
    }
}

// Takes the atlas out of the materials, so that they don't go on using it after it is unloaded.
// TextureLoadedForCollection puts it back.
void tmManager::TextureWillUnloadForCollection(const tmTextureCollectionPlatform* collection)
{
    for (const auto& [key, known] : materialMap)
    {
        if (known.main == collection)
            known.material->SetMainTexture(nullptr);
        if (known.lightmap == collection)
            known.material->Set(lightmapInput, std::shared_ptr<Texture>());
    }
}

// ---- Meshes ----

std::shared_ptr<FlatMesh> tmManager::MeshInstance(const std::shared_ptr<FlatMesh>& source,
                                                  const tmTextureDefenition* main, const tmTextureDefenition* lightmap)
{
    // Stands in for a picture that wasn't given, so that the key can be built in the same way.
    const tmTextureDefenition none;
    const tmTextureDefenition &shown = main ? *main : none, &lit = lightmap ? *lightmap : none;
    // A source at address 4096 with the pictures "ab" and "cd" has the key "mesh4096/ab/cd".
    KnownMesh& known = meshMap["mesh" + std::to_string(reinterpret_cast<uintptr_t>(source.get())) + "/" +
                               shown.textureGuid + "/" + lit.textureGuid];
    if (auto mesh = known.mesh.lock())
        return mesh;
    // A source here means that this pairing was made before and its copy is gone. The old record
    // is erased, or making the copy again would be logged as a duplicate.
    if (known.source)
        destroyedMeshes.erase(source.get());

    const std::string names = shown.textureName + lit.textureName;
    // The first picture of a source is recorded; a second one fails to be inserted and is logged,
    // but its copy is still made. Sources in keepImMemoryMeshes are not recorded.
    if (std::find(keepImMemoryMeshes.begin(), keepImMemoryMeshes.end(), source) == keepImMemoryMeshes.end())
        if (const auto [first, isFirst] = destroyedMeshes.emplace(source.get(), names); !isFirst)
            CustomDebug::LogError("duplicate : a mesh  " + names + " vs " + first->second);

    auto mesh = std::make_shared<FlatMesh>(*source);
    known = {source, mesh};
    // Without a main picture nothing is remapped, not even for a lightmap.
    if (main && tmSettings::Instance()->rebuildMesh)
        RemapUV(*mesh, *main, lightmap);
    return mesh;
}

static void Remap(std::vector<Vector2>& uvs, const Rect& area)
{
    for (Vector2& uv : uvs)
        uv = {area.x + uv.x * area.width, area.y + uv.y * area.height};
}

void tmManager::RemapUV(FlatMesh& mesh, const tmTextureDefenition& main, const tmTextureDefenition* lightmap)
{
    Remap(mesh.uvs, main.Area());
    if (lightmap)
        Remap(mesh.uvs2, lightmap->Area());
}

// ---- Renders that wait to be rebuilt ----

void tmManager::AwaitRebuild(tmTextureRenderBase* render) { modifiedRenders.emplace_back(render); }

void tmManager::Flush()
{
    // The list is emptied first, so a render that registers again during its Rebuild waits for the
    // next Flush and doesn't disturb this loop.
    for (const Ref<tmTextureRenderBase>& render : std::exchange(modifiedRenders, {}))
        if (render)
            render->Rebuild();
}

void tmManager::Flush(const std::vector<tmTextureRenderBase*>& renders)
{
    // Its entries are removed before the Rebuild, so the render is rebuilt once even if it waited
    // twice, and the next full Flush doesn't repeat it.
    for (tmTextureRenderBase* render : renders)
        if (std::erase_if(modifiedRenders, [render](const auto& waiting) { return waiting.Get() == render; }) > 0)
            render->Rebuild();
}
