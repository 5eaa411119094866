#pragma once

#include "core/SingletonComponent.h"
#include "render/FlatBaseMesh.h"
#include "render/tmTextureCollection.h"

#include <map>

class tmTextureRenderBase;

// Gives meshes that are placed in the scenery their pictures: shared materials, and meshes that show their part of an
// atlas.
class tmManager : public SingletonComponent<tmManager>
{
public:
    static constexpr const char* stramingAssetsDirectory = "tmAtlases";

    void OnCreate() override; // loads all atlases if the settings say so
    void OnAfterFrame() override { Flush(); }
    void Clear();

    // "city.tm" on "@hd" is "city@hd.tm".
    static std::string PlatformlessPath(std::string name);
    static std::string PathForPlatform(const std::string& path, const tmPlatform& platform);
    // None if there is no such collection.
    tmTextureCollectionPlatform* GetPlatformCollection(const std::string& guid, const tmPlatform& platform);
    tmTextureCollectionPlatform* GetPlatformCollectionWithFallback(const std::string& guid, const tmPlatform& platform);
    tmTextureCollectionPlatform* GetMainTexPlatformCollection(const std::string& guid);
    tmTextureCollectionPlatform* GetLightmapPlatformCollection(const std::string& guid);

    struct SharedMaterial
    {
        std::shared_ptr<Material> material;
        bool isNew;
    };
    SharedMaterial GetSharedMaterial(const std::shared_ptr<Material>& source, tmTextureCollectionPlatform* main,
                                     tmTextureCollectionPlatform* lightmap, const std::string& key);
    void TextureLoadedForCollection(const tmTextureCollectionPlatform* collection);
    void TextureWillUnloadForCollection(const tmTextureCollectionPlatform* collection);

    // Always a copy; the source may be shown with other pictures too, which is logged unless it is listed here.
    std::vector<std::shared_ptr<FlatMesh>> keepImMemoryMeshes;
    std::shared_ptr<FlatMesh> MeshInstance(const std::shared_ptr<FlatMesh>& source, const tmTextureDefenition* main,
                                           const tmTextureDefenition* lightmap);

    void AwaitRebuild(tmTextureRenderBase* render);
    void Flush(); // rebuilds who waits for it; once a frame, before drawing
    void Flush(const std::vector<tmTextureRenderBase*>& renders); // these alone

private:
    static void RemapUV(FlatMesh& mesh, const tmTextureDefenition& main, const tmTextureDefenition* lightmap);

    // Sources are kept, so that no other one can take their address, by which they are known.
    struct KnownMaterial
    {
        std::shared_ptr<Material> source, material;
        const tmTextureCollectionPlatform *main, *lightmap;
    };
    struct KnownMesh
    {
        std::shared_ptr<FlatMesh> source;
        std::weak_ptr<FlatMesh> mesh;
    };
    std::map<std::string, KnownMaterial> materialMap;
    std::map<std::string, KnownMesh> meshMap;
    std::map<const FlatMesh*, std::string> destroyedMeshes; // the pictures that each source is shown with
    std::map<std::string, std::unique_ptr<tmTextureCollectionPlatform>> collectionMap;
    std::vector<Ref<tmTextureRenderBase>> modifiedRenders;

    REFLECT(tmManager)
};
