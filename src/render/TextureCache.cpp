/*
 * Holds the providers in one map keyed by path, creating each on its first request. Loading and
 * its state live in the provider; the functions here find the right ones and pass the call on.
 * Unloading empties a provider but leaves it in the map, so pointers handed out earlier stay
 * valid.
 */
#include "render/TextureCache.h"

#include "render/FlatSystem.h"

#include <algorithm>
#include <map>

static std::map<std::string, std::unique_ptr<TextureProvider>>& Providers()
{
    static std::map<std::string, std::unique_ptr<TextureProvider>> providers;
    return providers;
}

static std::unique_ptr<TextureProvider> MakeProvider(const std::string& path, TextureProviderKind kind)
{
    switch (kind)
    {
    case TextureProviderKind::WWW: return std::make_unique<TextureProviderWWW>(path);
    case TextureProviderKind::Stream: return std::make_unique<TextureProviderStream>(path);
    case TextureProviderKind::Resources: break;
    }
    return std::make_unique<TextureProviderResources>(path);
}

TextureProvider* TextureCache::GetProviderForPath(const std::string& path, TextureProviderKind kind)
{
    // operator[] adds an empty entry for a new path, which is filled just below. `kind` counts
    // only then: a later request for the same path gets the existing provider, whatever kind it
    // asks for.
    std::unique_ptr<TextureProvider>& provider = Providers()[path];
    if (!provider)
        provider = MakeProvider(path, kind);
    return provider.get();
}

void TextureCache::UnloadTexture(const std::string& path)
{
    if (const auto found = Providers().find(path); found != Providers().end())
        found->second->UnloadTexture();
}

void TextureCache::UnloadTexture(const std::shared_ptr<Texture>& texture)
{
    // Providers that hold no picture have a null texture, so without the check a null argument
    // would match them and stop their loads.
    for (const auto& [path, provider] : Providers())
        if (texture && provider->GetTexture() == texture)
            provider->UnloadTexture();
}

bool TextureCache::HasIncompleteDownloads()
{
    return std::any_of(Providers().begin(), Providers().end(),
                       [](const auto& entry) { return entry.second->InProgress(); });
}

std::string TextureCache::PlatformPath(std::string path)
{
    // The search goes on behind the inserted suffix. Starting again from the beginning would never
    // end where a suffix is replaced by itself.
    for (const std::string_view platform : {FlatSystem::platform2X, FlatSystem::platform4X})
        for (size_t at = path.find(platform); at != path.npos; at = path.find(platform, at + platform.size()))
            path.replace(at, platform.size(), FlatSystem::CurrentPlatform());
    return path;
}
