#pragma once

#include "core/CallbackCache.h"
#include "engine/Texture.h"
#include "engine/WebRequest.h"

// One picture for all who ask, loaded at once or while the game goes on. Everybody who waits is answered, with none if
// it can't be had.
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

protected:
    virtual void Start() {}
    virtual bool IsReady() { return true; } // asked once a frame
    virtual std::shared_ptr<Texture> Take() = 0; // waits if it must
    virtual void End() {} // of a load, however it went
    virtual void StartAsync(); // and Complete when the picture is there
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

// The same through TextureHelper, which knows paths without their ending and lets nobody wait.
class TextureProviderStream : public TextureProvider
{
public:
    using TextureProvider::TextureProvider;

protected:
    std::shared_ptr<Texture> Take() override;
    void StartAsync() override;
};

// A PNG file by its address.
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
