#pragma once

#include "engine/Action.h"
#include "engine/Reflect.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

class SceneObject;

// A heavy asset that a row or a template names by its identifier and that is made or read when first asked for: a
// template, such as "effects/HitSlash", whose folder tells who makes it, or a file beside the baked assets.
class AssetLink
{
public:
    static constexpr std::string_view RESOURCE_FOLDER = "Resources/", STREAMING_ASSETS_FOLDER = "StreamingAssets/";

    AssetLink() = default;
    explicit AssetLink(std::string assetGUID) : assetGUID(std::move(assetGUID)) {}
    static AssetLink FromPath(const std::string& path); // in the project: "Assets/StreamingAssets/Music/theme.ogg"

    std::string assetGUID;
    bool IsEmpty() const { return assetGUID.empty(); }

    std::string FullPath() const;
    std::string ResourcePath() const;       // below the resources, without its ending; empty if it isn't one
    std::string StreamingAssetPath() const; // on this device; the same
    std::string CachedWWWStreamingAssetPath() const;
    bool IsResource() const { return !ResourcePath().empty(); }
    bool IsStreamingAsset() const { return !StreamingAssetPath().empty(); }

    bool IsLoaded() const { return loaded && (loaded->asset || loaded->file); }
    void Load() const;
    void LoadAsync(Action<> callback) const; // in a later frame; of what is loaded already nobody hears again
    void Unload() { loaded = nullptr; }

    // At once. None after a log line if nobody knows it.
    SceneObject* GetAsset() const;
    SceneObject* GetInstance() const;  // a copy in the scene
    const std::string* GetWWW() const; // a file's content, as long as this link has it

    // At once if it is loaded, in a later frame otherwise. None if there is no such thing.
    void GetAssetAsync(Action<SceneObject*> callback) const;
    void GetInstanceAsync(Action<SceneObject*> callback) const;
    void GetWWWAsync(Action<const std::string*> callback) const;

    // Whoever makes the templates of a folder says so with a static object.
    struct Source
    {
        Source(std::string_view folder, SceneObject* (*find)(std::string_view name)); // may find none
    };

protected:
    enum class Kind
    {
        ByFolder, // what its path says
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
    Content Find() const; // empty after a log line
    void LoadLater(Action<const Content&> whenDone) const;

    // What follows the folder in its path; of a link whose kind is known, the whole path if the folder isn't there.
    std::string PathBelow(std::string_view folder, Kind folderKind) const;

    std::string fullPath; // if it was made from one
    Kind kind = Kind::ByFolder;
    mutable std::shared_ptr<Content> loaded; // shared with a load that is under way, which may outlive the link

    REFLECT_IN_SOURCE(AssetLink)
};

// Named by a path that surely is a template's, or a file's.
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
