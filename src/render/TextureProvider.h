#pragma once

#include "core/CallbackCache.h"
#include "engine/Texture.h"
#include "engine/WebRequest.h"

// Loads one picture, at once or in the background, and shares it with all callers. Callers may get null.
class TextureProvider : public Referable
{
public:
    using Callback = Delegate<std::shared_ptr<Texture>>;

    explicit TextureProvider(std::string path) : url(std::move(path)) {}

    std::shared_ptr<Texture> Load(); // also calls the waiting callbacks
    void LoadAsync(const Callback& callback);
    void StopLoading(); // drops the waiting callbacks without calling them
    void UnloadTexture();

    bool InProgress() const { return state == State::Loading; }
    bool IsLoaded() const { return state == State::Loaded; }
    const std::shared_ptr<Texture>& GetTexture() const { return texture; }

protected:
    virtual void Start() {}
    virtual bool IsReady() { return true; } // checked once a frame
    virtual std::shared_ptr<Texture> Take() = 0; // returns the picture; blocks until it is ready
    virtual void End() {} // called when a load has ended, failed or been stopped
    virtual void StartAsync(); // must lead to a call of Complete
    void Complete(std::shared_ptr<Texture> loaded);

    const std::string url;

private:
    enum class State
    {
        None,
        Loading,
        Loaded
    };
    void PollSoon();
    void Poll();

    std::shared_ptr<Texture> texture;
    State state = State::None;
    CallbackCache<std::shared_ptr<Texture>> callbacks;
};

// A file of build/assets.
class TextureProviderResources : public TextureProvider
{
public:
    using TextureProvider::TextureProvider;

protected:
    std::shared_ptr<Texture> Take() override { return Texture::Load(url); }
};

// A file of build/assets, loaded through TextureHelper. Even LoadAsync loads at once.
class TextureProviderStream : public TextureProvider
{
public:
    using TextureProvider::TextureProvider;

protected:
    std::shared_ptr<Texture> Take() override;
    void StartAsync() override;
};

// A PNG file from a URL.
class TextureProviderWWW : public TextureProvider
{
public:
    using TextureProvider::TextureProvider;

protected:
    void Start() override { request = std::make_unique<WebRequest>(url); }
    bool IsReady() override { return request->IsDone(); }
    std::shared_ptr<Texture> Take() override;
    void End() override { request = nullptr; }

private:
    std::unique_ptr<WebRequest> request;
};
