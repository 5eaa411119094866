#pragma once

#include "core/SingletonComponent.h"
#include "render/FlatBaseMesh.h"
#include "render/tmTextureCollection.h"

#include <map>

class tmTextureRenderBase;

// Gives meshes their pictures from atlases: copies each mesh, and points the copy's UVs to its picture in the atlas.
class tmManager : public SingletonComponent<tmManager>
{
public:
    static constexpr const char* stramingAssetsDirectory = "tmAtlases";

    void OnCreate() override; // loads all atlases if the settings say so
    void OnAfterFrame() override { Flush(); }
    void Clear();

    // PathForPlatform turns "city.tm" into "city@hd.tm", for example; PlatformlessPath does the opposite.
    static std::string PlatformlessPath(std::string name);
    static std::string PathForPlatform(const std::string& path, const tmPlatform& platform);
    // Null if there is no such collection.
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

    // Meshes that may be shown with several pictures. For any other mesh, MeshInstance logs a second picture as an
    // error.
    std::vector<std::shared_ptr<FlatMesh>> keepImMemoryMeshes;
    // Returns a copy of the source, the same one for the same pictures.
    std::shared_ptr<FlatMesh> MeshInstance(const std::shared_ptr<FlatMesh>& source, const tmTextureDefenition* main,
                                           const tmTextureDefenition* lightmap);

    void AwaitRebuild(tmTextureRenderBase* render);
    void Flush(); // rebuilds all waiting renders; called once a frame, before drawing
    void Flush(const std::vector<tmTextureRenderBase*>& renders); // only these, if they are waiting

private:
    static void RemapUV(FlatMesh& mesh, const tmTextureDefenition& main, const tmTextureDefenition* lightmap);

    // The keys of materialMap and meshMap contain the source's address. The source is kept, so that no other object can
    // get the same address.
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
    std::map<const FlatMesh*, std::string> destroyedMeshes; // by source mesh: the names of its pictures
    std::map<std::string, std::unique_ptr<tmTextureCollectionPlatform>> collectionMap;
    std::vector<Ref<tmTextureRenderBase>> modifiedRenders;

    REFLECT(tmManager)
};
