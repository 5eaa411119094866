#include "render/TextureProvider.h"

#include "core/Scheduler.h"

#include <algorithm>
#include <map>

std::shared_ptr<Texture> TextureProvider::Load()
{
    if (!IsLoaded())
    {
        texture = Texture::Load(url);
        state = State::Loaded;
        callbacks.Call(url, texture);
    }
    return texture;
}

void TextureProvider::LoadAsync(const Callback& callback)
{
    if (IsLoaded())
    {
        callback(texture);
        return;
    }
    callbacks.AddCallback(url, callback);
    state = State::Loading;
    Scheduler::Instance()->CallMethodWithDelay(this, {{this, &TextureProvider::Complete}}, 0);
}

// It may come more than once: the first time counts.
void TextureProvider::Complete()
{
    if (!InProgress())
        return;
    texture = Texture::Load(url);
    state = State::Loaded;
    if (!callbacks.Call(url, texture))
        UnloadTexture();
}

void TextureProvider::StopLoading()
{
    if (!InProgress())
        return;
    state = State::None;
    callbacks.RemoveAll(url);
}

void TextureProvider::UnloadTexture()
{
    StopLoading();
    texture = nullptr;
    state = State::None;
}

static std::map<std::string, TextureProvider>& Providers()
{
    static std::map<std::string, TextureProvider> providers;
    return providers;
}

TextureProvider& TextureCache::GetProviderForPath(const std::string& path)
{
    return Providers().try_emplace(path, path).first->second;
}

bool TextureCache::HasIncompleteDownloads()
{
    return std::any_of(Providers().begin(), Providers().end(),
                       [](const auto& entry) { return entry.second.InProgress(); });
}
