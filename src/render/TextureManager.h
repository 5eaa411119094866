#pragma once

#include "engine/Texture.h"

#include <functional>

// Brings pictures from elsewhere in place of the usual way. `path` is whatever the asker named.
class ITextureLoader
{
public:
    struct TextureInfo
    {
        bool exist = false;
        int32_t width = 0, height = 0;
    };
    using OnTextureLoad = std::function<void(int64_t textureId, Image image)>;
    using OnTextureFail = std::function<void(int64_t textureId)>;

    virtual ~ITextureLoader() = default;
    virtual void Init(OnTextureLoad onLoad, OnTextureFail onFail) = 0; // both may be called from any thread
    virtual TextureInfo GetInfo(const std::string& path) = 0;
    virtual Image LoadTexture(const std::string& path, bool doMipMaps) = 0;
    virtual int64_t LoadTextureAsync(const std::string& path, bool doMipMaps) = 0; // its id, for the callbacks
    virtual void ReleaseTexture(int64_t textureId) = 0;
    virtual void Deinit() = 0;
};

struct TextureConfig
{
    static inline bool LoadFromStreamingAssets = false; // pictures below "Assets/StreamingAssets" are read as files
};

// Loads a picture from a path of build/assets, from an address, or from a bundle. The result is never empty: what can't
// be had is a small blank picture.
class TextureManager
{
public:
    static std::shared_ptr<Texture> LoadTexture(const std::string& path, bool doMipMaps);
    // With a loader it is black, of the given size, until the picture has come.
    static std::shared_ptr<Texture> LoadTextureAsync(const std::string& path, bool doMipMaps, int32_t width,
                                                     int32_t height);
    static void UnloadTexture(const std::shared_ptr<Texture>& texture); // it need not come any more
    static void RegisterLoader(ITextureLoader* loader); // none: the usual way again

    // Whoever has the bundles says so with a static object.
    struct BundleSource
    {
        using Load = std::shared_ptr<Texture> (*)(const std::string& bundleName, const std::string& assetName);
        explicit BundleSource(Load load); // which may find none
    };

private:
    static std::shared_ptr<Texture> LoadTextureInternal(const std::string& path, bool doMipMaps);
    static std::shared_ptr<Texture> SetupTexture(std::shared_ptr<Texture> texture);
};
