/*
 * Picks the source of a picture: a registered ITextureLoader, or else TextureCache, an asset
 * bundle, TextureHelper or a plain file, depending on the path. SetupTexture replaces a missing
 * result with a blank texture. For asynchronous loads the caller gets a placeholder at once; the
 * loader's callbacks queue the image in ArrivingTextures, and a scheduled Show copies it into that
 * same texture.
 */
#include "render/TextureManager.h"

#include "core/PathUtils.h"
#include "core/Scheduler.h"
#include "render/TextureCache.h"
#include "render/TextureHelper.h"

#include <filesystem>
#include <map>
#include <mutex>
#include <utility>

// An ITextureLoader may deliver images on any thread. The game's thread copies them into their textures.
class ArrivingTextures : public Referable
{
public:
    // Call on the game's thread: loadingTextures has no lock.
    void Expect(int64_t textureId, const std::shared_ptr<Texture>& texture)
    {
        loadingTextures[textureId] = texture;
        ShowSoon();
    }

    // Touches nothing but `arrived`, under the lock, because it may run on a loader's thread. An
    // image that comes before its Expect call waits here until the next Show.
    void Arrive(int64_t textureId, Image image) // empty: loading failed
    {
        const std::lock_guard guard(lock);
        arrived.emplace_back(textureId, std::move(image));
    }

    int64_t Forget(const std::shared_ptr<Texture>& texture) // returns its id, or -1
    {
        for (const auto& [textureId, loading] : loadingTextures)
            if (loading.lock() == texture)
            {
                // textureId refers into the map entry, so it must be copied before the entry is
                // erased.
                const int64_t forgotten = textureId;
                loadingTextures.erase(forgotten);
                return forgotten;
            }
        return -1;
    }

    void ForgetAll() { loadingTextures.clear(); }

private:
    void ShowSoon() { Scheduler::Instance()->CallMethodWithDelay(this, {{this, &ArrivingTextures::Show}}, 0); }

    void Show()
    {
        std::vector<std::pair<int64_t, Image>> ready;
        {
            // The lock is held just for the swap, so loader threads don't wait while textures are
            // updated.
            const std::lock_guard guard(lock);
            ready.swap(arrived);
        }
        for (const auto& [textureId, image] : ready)
        {
            // For a forgotten id, operator[] adds an empty entry, lock() gives null, and the next
            // line removes the entry again.
            const std::shared_ptr<Texture> texture = loadingTextures[textureId].lock();
            loadingTextures.erase(textureId);
            // After a failed load the placeholder stays as it is.
            if (texture && !image.pixels.empty())
                texture->Update(0, 0, image);
        }
        // Polls again as long as a picture is expected, and stops by itself after the last one.
        if (!loadingTextures.empty())
            ShowSoon();
    }

    // Weak, so a texture that its users have dropped isn't kept alive by its load.
    std::map<int64_t, std::weak_ptr<Texture>> loadingTextures;
    std::mutex lock;
    std::vector<std::pair<int64_t, Image>> arrived;
};

static ArrivingTextures& Arriving()
{
    static ArrivingTextures arriving;
    return arriving;
}

static ITextureLoader* externalLoader = nullptr;
// Initialized as a constant, before constructors of static objects run, so a static BundleSource
// in another source file can set it safely in any order.
static TextureManager::BundleSource::Load loadFromBundle = nullptr;

TextureManager::BundleSource::BundleSource(Load load) { loadFromBundle = load; }

// The loader isn't owned: it must stay alive until another one, or null, is registered.
void TextureManager::RegisterLoader(ITextureLoader* loader)
{
    if (externalLoader)
        externalLoader->Deinit();
    // Ids have a meaning only for the loader that returned them.
    Arriving().ForgetAll();
    externalLoader = loader;
    // A failure is passed on as an empty image, so both outcomes use the same queue.
    if (loader)
        loader->Init([](int64_t textureId, Image image) { Arriving().Arrive(textureId, std::move(image)); },
                     [](int64_t textureId) { Arriving().Arrive(textureId, {}); });
}

std::shared_ptr<Texture> TextureManager::LoadTexture(const std::string& path, bool doMipMaps)
{
    if (!externalLoader)
        return SetupTexture(LoadTextureInternal(path, doMipMaps));
    const Image image = externalLoader->LoadTexture(path, doMipMaps);
    return SetupTexture(image.pixels.empty() ? nullptr : Texture::Create(image));
}

std::shared_ptr<Texture> TextureManager::LoadTextureAsync(const std::string& path, bool doMipMaps, int32_t width,
                                                          int32_t height)
{
    // Without a loader the picture is loaded before this returns, and width and height are unused.
    if (!externalLoader)
        return SetupTexture(LoadTextureInternal(path, doMipMaps));
    // Widening before the multiplication keeps large sizes from overflowing int32_t.
    Image black{width, height, std::vector<uint8_t>(static_cast<size_t>(width) * static_cast<size_t>(height) * 4)};
    // Every fourth byte is alpha. For 2 x 1 pixels, bytes 3 and 7 of 8 become 255, which makes the
    // black opaque.
    for (size_t alpha = 3; alpha < black.pixels.size(); alpha += 4)
        black.pixels[alpha] = 255;
    auto texture = Texture::Create(black);
    Arriving().Expect(externalLoader->LoadTextureAsync(path, doMipMaps), texture);
    return texture;
}

// `name` is the path below "Assets/StreamingAssets", such as "FlatTextures/City.png".
static std::shared_ptr<Texture> LoadStreamingTexture(const std::string& name, bool doMipMaps)
{
    // doMipMaps has an effect only in the last of the three branches.
    if (TextureConfig::LoadFromStreamingAssets)
        return TextureCache::LoadTexture(PathUtils::AppendWWWFilePrefix(PathUtils::GetStreamingAssetsFile(name)),
                                         TextureProviderKind::WWW);
    // "FlatTextures/City.png" asks the bundle "dynassets" for "City". Null, also when no
    // BundleSource exists, becomes a blank texture in SetupTexture.
    if (name.starts_with("FlatTextures"))
        return loadFromBundle ? loadFromBundle("dynassets", std::filesystem::path(name).stem()) : nullptr;
    return TextureHelper::LoadImageToTexture("dynassets/" + name, doMipMaps);
}

std::shared_ptr<Texture> TextureManager::LoadTextureInternal(const std::string& path, bool doMipMaps)
{
    constexpr std::string_view folder = "Assets/StreamingAssets/";
    if (path.starts_with(folder))
        return LoadStreamingTexture(path.substr(folder.size()), doMipMaps);
    const bool isAddress = path.find("://") != path.npos;
    return isAddress ? TextureCache::LoadTexture(path, TextureProviderKind::WWW)
                     : Texture::Load(path, doMipMaps ? Texture::Filter::Mipmaps : Texture::Filter::Linear);
}

std::shared_ptr<Texture> TextureManager::SetupTexture(std::shared_ptr<Texture> texture)
{
    constexpr int32_t side = 4;
    return texture ? texture : Texture::Create({side, side, std::vector<uint8_t>(side * side * 4)});
}

void TextureManager::UnloadTexture(const std::shared_ptr<Texture>& texture)
{
    // Forgetting comes first, so an image that still arrives for this id is dropped by Show.
    const int64_t textureId = Arriving().Forget(texture);
    if (externalLoader && textureId != -1)
        externalLoader->ReleaseTexture(textureId);
    TextureCache::UnloadTexture(texture);
}
