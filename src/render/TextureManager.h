#pragma once

#include "engine/Texture.h"

#include <functional>

// Loads pictures in place of TextureManager, once registered there.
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
    virtual int64_t LoadTextureAsync(const std::string& path, bool doMipMaps) = 0; // returns the id for the callbacks
    virtual void ReleaseTexture(int64_t textureId) = 0;
    virtual void Deinit() = 0;
};

struct TextureConfig
{
    static inline bool LoadFromStreamingAssets = false; // true: pictures of "Assets/StreamingAssets" are read as PNG
};

// Loads a picture by a path in build/assets, by a URL, or from an asset bundle. Never returns null.
class TextureManager
{
public:
    static std::shared_ptr<Texture> LoadTexture(const std::string& path, bool doMipMaps);
    // With a registered loader, the result is a black texture of the given size until the picture has arrived.
    static std::shared_ptr<Texture> LoadTextureAsync(const std::string& path, bool doMipMaps, int32_t width,
                                                     int32_t height);
    static void UnloadTexture(const std::shared_ptr<Texture>& texture); // also cancels a load in progress
    static void RegisterLoader(ITextureLoader* loader); // null: TextureManager loads by itself again

    // Create one as a static object to register the function that loads pictures from asset bundles.
    struct BundleSource
    {
        using Load = std::shared_ptr<Texture> (*)(const std::string& bundleName, const std::string& assetName);
        explicit BundleSource(Load load); // `load` may return null
    };

private:
    static std::shared_ptr<Texture> LoadTextureInternal(const std::string& path, bool doMipMaps);
    static std::shared_ptr<Texture> SetupTexture(std::shared_ptr<Texture> texture);
};
