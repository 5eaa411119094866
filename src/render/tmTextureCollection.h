#pragma once

#include "engine/Routine.h"
#include "engine/Texture.h"
#include "render/tmSettings.h"

class tmTextureRenderBase;

// One picture of a collection's atlas.
struct tmTextureDefenition
{
    std::string textureName, textureGuid;
    Rect uv;     // in the atlas, 0 to 1, y down
    Rect offset; // added to uv: the centre to the centre, the size to the size

    Rect Area() const;
};

// Pictures that share an atlas, which may exist in a version for each platform. A row of texture_collections.json.
struct tmTextureCollection
{
    struct PlatformRef
    {
        std::string platform, atlas; // atlas: such as "locations/City"
        REFLECT(PlatformRef, platform, atlas)
    };
    std::string collectionGuid;
    std::vector<PlatformRef> platforms;
    bool useStreamingAssets = false;
    REFLECT(tmTextureCollection, collectionGuid, platforms, useStreamingAssets)
};

// A collection on one platform. Its atlas is loaded while a tmTextureRenderBase uses it.
class tmTextureCollectionPlatform : public Referable
{
public:
    tmTextureCollectionPlatform(const tmTextureCollection& collection,
                                const tmTextureCollection::PlatformRef& platform);

    const std::string& CollectionGuid() const { return collectionGuid; }
    const std::string& Name() const { return name; }
    const tmTextureDefenition* GetTextureDefenitionByID(std::string_view textureGuid) const;
    const tmTextureDefenition* GetTextureDefenitionByName(std::string_view textureName) const;

    void Add(const tmTextureRenderBase* render);
    void Remove(const tmTextureRenderBase* render);
    int32_t RetainCount() const { return static_cast<int32_t>(renderRefs.size()); }

    const std::shared_ptr<Texture>& Atlas() const { return atlas; } // none while it isn't loaded
    void LoadTexture();

private:
    void TextureDidLoaded(std::shared_ptr<Texture> texture);
    void UnloadTexture(); // in a later frame, unless the atlas is used again by then
    void UnloadUnused();

    std::string collectionGuid, name, assetPath;
    bool useStreamingAssets = false;
    std::vector<tmTextureDefenition> textureDefenitions;
    std::vector<const tmTextureRenderBase*> renderRefs; // only compared, never dereferenced
    std::shared_ptr<Texture> atlas;
    Routine unloading;
};
