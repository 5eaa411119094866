#include "core/AssetLink.h"

#include "core/AsyncOperationExtension.h"
#include "core/CustomDebug.h"
#include "core/GUIDMapper.h"
#include "core/PathUtils.h"
#include "engine/Files.h"
#include "engine/Template.h"

#include <map>

REFLECT_FIELDS(AssetLink, assetGUID)

// Static objects in other source files fill this map, so it is created on first use.
static std::map<std::string, SceneObject* (*)(std::string_view), std::less<>>& Sources()
{
    static std::map<std::string, SceneObject* (*)(std::string_view), std::less<>> sources;
    return sources;
}

AssetLink::Source::Source(std::string_view folder, SceneObject* (*find)(std::string_view name))
{
    Sources().emplace(folder, find);
}

AssetLink AssetLink::FromPath(const std::string& path)
{
    AssetLink link;
    link.fullPath = path;
    return link;
}

// ---- Paths ----

std::string AssetLink::FullPath() const
{
    if (!fullPath.empty() || IsEmpty())
        return fullPath;
    const bool isReadable = assetGUID.find('/') != assetGUID.npos; // a path instead of an identifier
    return isReadable ? (std::string(RESOURCE_FOLDER) += assetGUID) += ".template"
                      : GUIDMapper::GUIDToAssetPath(assetGUID);
}

std::string AssetLink::PathBelow(std::string_view folder, Kind folderKind) const
{
    if (kind != Kind::ByFolder && kind != folderKind)
        return "";
    const std::string path = FullPath();
    const size_t at = path.find(folder);
    if (at != path.npos)
        return path.substr(at + folder.size());
    return kind == folderKind ? path : "";
}

std::string AssetLink::ResourcePath() const
{
    const std::string path = PathBelow(RESOURCE_FOLDER, Kind::Resource);
    const std::string plain = PathUtils::RemovePathExtention(path);
    return kind == Kind::Resource && plain.empty() ? path : plain;
}

std::string AssetLink::StreamingAssetPath() const
{
    const std::string path = PathBelow(STREAMING_ASSETS_FOLDER, Kind::Streaming);
    return path.empty() ? "" : PathUtils::AppendPathComponent(PathUtils::GetDataRoot(), path);
}

std::string AssetLink::CachedWWWStreamingAssetPath() const
{
    const std::string path = StreamingAssetPath();
    if (path.empty())
        return "";
    const std::string address = PathUtils::AppendWWWFilePrefix(path);
    return kind == Kind::Streaming ? address : PathUtils::AppendWWWJARPrefix(address);
}

// ---- Loading ----

static SceneObject* FindTemplate(std::string_view path)
{
    const size_t slash = path.find('/');
    const auto source = Sources().find(path.substr(0, slash));
    return source != Sources().end() && slash != path.npos ? source->second(path.substr(slash + 1)) : nullptr;
}

AssetLink::Content AssetLink::Find() const
{
    Content found;
    if (const std::string resource = ResourcePath(); !resource.empty())
        found.asset = FindTemplate(resource);
    else if (const std::string file = StreamingAssetPath(); !file.empty())
        found.file = Files::ReadText(file);
    if (!found.asset && !found.file && !FullPath().empty())
        CustomDebug::LogError("There is no asset " + FullPath());
    return found;
}

void AssetLink::Load() const
{
    if (!IsLoaded())
        loaded = std::make_shared<Content>(Find());
}

SceneObject* AssetLink::GetAsset() const
{
    Load();
    return loaded->asset;
}

SceneObject* AssetLink::GetInstance() const
{
    const SceneObject* asset = GetAsset();
    return asset ? Instantiate(asset) : nullptr;
}

const std::string* AssetLink::GetWWW() const
{
    Load();
    return loaded->File();
}

// ---- Loading in a later frame ----

void AssetLink::LoadLater(Action<const Content&> whenDone) const
{
    if (!loaded)
        loaded = std::make_shared<Content>();
    auto load = [link = *this, whenDone = std::move(whenDone)]() mutable {
        if (!link.IsLoaded())
            *link.loaded = link.Find();
        whenDone(*link.loaded);
    };
    AsyncOperationExtension::StartCoroutine([] { return true; }, std::move(load));
}

void AssetLink::LoadAsync(Action<> callback) const
{
    if (!IsLoaded())
        LoadLater([callback = std::move(callback)](const Content&) mutable { callback(); });
}

void AssetLink::GetAssetAsync(Action<SceneObject*> callback) const
{
    if (IsLoaded())
        callback(GetAsset());
    else
        LoadLater([callback = std::move(callback)](const Content& content) mutable { callback(content.asset); });
}

void AssetLink::GetInstanceAsync(Action<SceneObject*> callback) const
{
    GetAssetAsync([callback = std::move(callback)](const SceneObject* asset) mutable {
        callback(asset ? Instantiate(asset) : nullptr);
    });
}

void AssetLink::GetWWWAsync(Action<const std::string*> callback) const
{
    if (IsLoaded())
        callback(GetWWW());
    else
        LoadLater([callback = std::move(callback)](const Content& content) mutable { callback(content.File()); });
}
