#pragma once

#include "core/CallbackCache.h"
#include "engine/Texture.h"

// One picture file of build/assets, loaded at once or by the next frame, for all who ask.
class TextureProvider : public Referable
{
public:
    using Callback = Delegate<std::shared_ptr<Texture>>;

    explicit TextureProvider(std::string path) : url(std::move(path)) {}

    std::shared_ptr<Texture> Load(); // those who wait are answered too
    void LoadAsync(const Callback& callback);
    void StopLoading(); // nobody is answered
    void UnloadTexture();

    bool InProgress() const { return state == State::Loading; }
    bool IsLoaded() const { return state == State::Loaded; }
    const std::shared_ptr<Texture>& GetTexture() const { return texture; }

private:
    enum class State
    {
        None,
        Loading,
        Loaded
    };
    void Complete();

    std::string url;
    std::shared_ptr<Texture> texture;
    State state = State::None;
    CallbackCache<std::shared_ptr<Texture>> callbacks;
};

// The providers, one for each path.
class TextureCache
{
public:
    static TextureProvider& GetProviderForPath(const std::string& path);
    static std::shared_ptr<Texture> LoadTexture(const std::string& path) { return GetProviderForPath(path).Load(); }
    static void LoadTextureAsync(const std::string& path, const TextureProvider::Callback& callback)
    {
        GetProviderForPath(path).LoadAsync(callback);
    }
    static void UnloadTexture(const std::string& path) { GetProviderForPath(path).UnloadTexture(); }
    static bool HasIncompleteDownloads();
};
