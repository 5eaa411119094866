/*
 * Shares pictures by path: both load functions get the path's provider and let it load, so
 * repeated requests reuse one texture until it is unloaded.
 */
#pragma once

#include "render/TextureProvider.h"

// Resources is also the fallback: MakeProvider uses it for any value other than WWW and Stream.
enum class TextureProviderKind
{
    WWW = 1,
    Resources = 2,
    Stream = 3
};

// Keeps one TextureProvider for each path.
class TextureCache
{
public:
    static TextureProvider* GetProviderForPath(const std::string& path,
                                               TextureProviderKind kind = TextureProviderKind::Resources);
    static std::shared_ptr<Texture> LoadTexture(const std::string& path,
                                                TextureProviderKind kind = TextureProviderKind::Resources)
    {
        return GetProviderForPath(path, kind)->Load();
    }
    // If the provider has already finished loading, the callback runs before this returns.
    static void LoadTextureAsync(const std::string& path, const TextureProvider::Callback& callback,
                                 TextureProviderKind kind = TextureProviderKind::Resources)
    {
        GetProviderForPath(path, kind)->LoadAsync(callback);
    }
    static void UnloadTexture(const std::string& path);
    static void UnloadTexture(const std::shared_ptr<Texture>& texture);
    static bool HasIncompleteDownloads();

    static std::string PlatformPath(std::string path); // for the current platform: "city@4x" becomes "city@2x"
};
