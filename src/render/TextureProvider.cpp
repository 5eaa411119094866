/*
 * Runs the load cycle shared by the provider kinds: Start, then Take, then Complete, which stores
 * the picture and calls those waiting. Load goes through it in one call, while LoadAsync polls
 * IsReady through the scheduler until Take no longer has to block. A failed load also ends as
 * Loaded, with a null texture, and is tried again only after UnloadTexture.
 */
#include "render/TextureProvider.h"

#include "core/CustomDebug.h"
#include "core/Scheduler.h"
#include "render/TextureHelper.h"

std::shared_ptr<Texture> TextureProvider::Load()
{
    if (!IsLoaded())
    {
        // If a background load is running, Take waits for that one instead of starting a second.
        if (!InProgress())
            Start();
        Complete(Take());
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
    // The load in progress will call this callback too.
    if (InProgress())
        return;
    state = State::Loading;
    StartAsync();
}

void TextureProvider::StartAsync()
{
    Start();
    PollSoon();
}

void TextureProvider::PollSoon()
{
    Scheduler::Instance()->CallMethodWithDelay(this, {{this, &TextureProvider::Poll}}, 0);
}

// StopLoading doesn't cancel the scheduled call, so there may be no load in progress.
void TextureProvider::Poll()
{
    if (!InProgress())
        return;
    if (!IsReady())
    {
        PollSoon();
        return;
    }
    // If no caller is left when the picture arrives, it is released again right away.
    const bool isWanted = callbacks.DoesCallersExist(url);
    Complete(Take());
    if (!isWanted)
        UnloadTexture();
}

void TextureProvider::Complete(std::shared_ptr<Texture> loaded)
{
    texture = std::move(loaded);
    End();
    // Set before the callbacks run, so one that asks for the picture again gets it at once.
    state = State::Loaded;
    callbacks.Call(url, texture);
}

void TextureProvider::StopLoading()
{
    if (!InProgress())
        return;
    End();
    state = State::None;
    callbacks.RemoveAll(url);
}

void TextureProvider::UnloadTexture()
{
    // Also ends a running load; its waiting callbacks are dropped.
    StopLoading();
    texture = nullptr;
    state = State::None;
}

std::shared_ptr<Texture> TextureProviderStream::Take() { return TextureHelper::Instance()->LoadImageToTexture(url); }

void TextureProviderStream::StartAsync()
{
    // The Ref lets the callback notice that the provider is gone.
    TextureHelper::LoadImageToTextureAsync(url, [self = Ref(this)](std::shared_ptr<Texture> loaded) {
        if (self)
            self->Complete(std::move(loaded));
    });
}

std::shared_ptr<Texture> TextureProviderWWW::Take()
{
    // Returns at once when coming from Poll, but blocks when coming from Load.
    request->Wait();
    if (!request->Error().empty())
    {
        CustomDebug::LogWarning("No picture from " + url + ": " + request->Error());
        return nullptr;
    }
    const std::string& file = request->Body();
    const Image image = Image::Decode({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
    return image.pixels.empty() ? nullptr : Texture::Create(image);
}
