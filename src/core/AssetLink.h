#pragma once

#include "engine/Action.h"
#include "engine/Reflect.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

class SceneObject;

// A link to an asset that is loaded on first use: a template, such as "effects/HitSlash", or a file in build/assets.
class AssetLink
{
public:
    static constexpr std::string_view RESOURCE_FOLDER = "Resources/", STREAMING_ASSETS_FOLDER = "StreamingAssets/";

    AssetLink() = default;
    explicit AssetLink(std::string assetGUID) : assetGUID(std::move(assetGUID)) {}
    static AssetLink FromPath(const std::string& path); // such as "Assets/StreamingAssets/Music/theme.ogg"

    std::string assetGUID;
    bool IsEmpty() const { return assetGUID.empty(); }

    std::string FullPath() const;
    std::string ResourcePath() const;       // relative to RESOURCE_FOLDER, without extension; empty: not a resource
    std::string StreamingAssetPath() const; // the path on this device; empty: not a streaming asset
    std::string CachedWWWStreamingAssetPath() const;
    bool IsResource() const { return !ResourcePath().empty(); }
    bool IsStreamingAsset() const { return !StreamingAssetPath().empty(); }

    bool IsLoaded() const { return loaded && (loaded->asset || loaded->file); }
    void Load() const;
    // Loads in a later frame. If the asset is already loaded, the callback isn't called.
    void LoadAsync(Action<> callback) const;
    void Unload() { loaded = nullptr; }

    // These load the asset at once if necessary. They return null if it doesn't exist, which is logged.
    SceneObject* GetAsset() const;
    SceneObject* GetInstance() const;  // a copy in the scene
    const std::string* GetWWW() const; // a file's content, valid until this link is unloaded or destroyed

    // The callback is called at once if the asset is loaded, otherwise in a later frame. It gets null if the asset
    // doesn't exist.
    void GetAssetAsync(Action<SceneObject*> callback) const;
    void GetInstanceAsync(Action<SceneObject*> callback) const;
    void GetWWWAsync(Action<const std::string*> callback) const;

    // A static object of this type registers the function that finds or creates the templates of a folder.
    struct Source
    {
        Source(std::string_view folder, SceneObject* (*find)(std::string_view name)); // find may return null
    };

protected:
    enum class Kind
    {
        ByFolder, // a resource or a streaming asset, depending on the folder in its path
        Resource,
        Streaming
    };
    AssetLink(std::string path, Kind kind) : fullPath(std::move(path)), kind(kind) {}

private:
    struct Content
    {
        Ref<SceneObject> asset;
        std::optional<std::string> file;

        const std::string* File() const { return file ? &*file : nullptr; }
    };
    Content Find() const; // empty if the asset doesn't exist, which is logged
    void LoadLater(Action<const Content&> whenDone) const;

    // The part of the path after the folder, or the whole path if it doesn't contain the folder. Empty if the asset
    // isn't of folderKind.
    std::string PathBelow(std::string_view folder, Kind folderKind) const;

    std::string fullPath; // empty if the link was created from an identifier
    Kind kind = Kind::ByFolder;
    mutable std::shared_ptr<Content> loaded; // shared with a load that is under way, which may outlive the link

    REFLECT_IN_SOURCE(AssetLink)
};

// A link by path to a template (AssetResource) or a file (AssetStreaming).
class AssetResource : public AssetLink
{
public:
    explicit AssetResource(std::string path) : AssetLink(std::move(path), Kind::Resource) {}
};
class AssetStreaming : public AssetLink
{
public:
    explicit AssetStreaming(std::string path) : AssetLink(std::move(path), Kind::Streaming) {}
};
