#include "core/AssetLink.h"

#include "core/AsyncOperationExtension.h"
#include "core/CustomDebug.h"
#include "core/GUIDMapper.h"
#include "core/PathUtils.h"
#include "engine/Files.h"
#include "engine/Template.h"

#include <map>

REFLECT_FIELDS(AssetLink, assetGUID)

// Filled by static objects of other files, so it is made when first needed.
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
    const bool isReadable = assetGUID.find('/') != assetGUID.npos; // it says itself where the asset is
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
    return path.empty() ? "" : PathUtils::AppendWWWJARPrefix(PathUtils::AppendWWWFilePrefix(path));
}

// ---- Loading ----

static SceneObject* FindTemplate(std::string_view path)
{
    const size_t slash = path.find('/');
    const auto source = Sources().find(path.substr(0, slash));
    return source != Sources().end() && slash != path.npos ? source->second(path.substr(slash + 1)) : nullptr;
}

void AssetLink::Load() const
{
    if (IsLoaded())
        return;
    if (const std::string resource = ResourcePath(); !resource.empty())
        loadedAsset = FindTemplate(resource);
    else if (const std::string file = StreamingAssetPath(); !file.empty())
        if (auto content = Files::ReadText(file))
            loadedWWW = std::make_shared<const std::string>(std::move(*content));
    if (!IsLoaded() && !FullPath().empty())
        CustomDebug::LogError("There is no asset " + FullPath());
}

void AssetLink::Unload()
{
    loadedAsset = nullptr;
    loadedWWW = nullptr;
}

SceneObject* AssetLink::GetAsset() const
{
    Load();
    return loadedAsset;
}

SceneObject* AssetLink::GetInstance() const
{
    const SceneObject* asset = GetAsset();
    return asset ? Instantiate(asset) : nullptr;
}

const std::string* AssetLink::GetWWW() const
{
    Load();
    return loadedWWW.get();
}

void AssetLink::GetAssetAsync(Action<SceneObject*> callback) const
{
    if (IsLoaded())
    {
        callback(GetAsset());
        return;
    }
    // The link may be gone by then, and its copy finds the same.
    const auto answer = std::make_shared<Action<SceneObject*>>(std::move(callback));
    AsyncOperationExtension::StartCoroutine([] { return true; },
                                            [link = *this, answer] { (*answer)(link.GetAsset()); });
}

void AssetLink::GetInstanceAsync(Action<SceneObject*> callback) const
{
    const auto answer = std::make_shared<Action<SceneObject*>>(std::move(callback));
    GetAssetAsync([answer](SceneObject* asset) { (*answer)(asset ? Instantiate(asset) : nullptr); });
}

void AssetLink::GetWWWAsync(Action<const std::string*> callback) const
{
    if (IsLoaded())
    {
        callback(GetWWW());
        return;
    }
    const auto answer = std::make_shared<Action<const std::string*>>(std::move(callback));
    AsyncOperationExtension::StartCoroutine([] { return true; }, [link = *this, answer] { (*answer)(link.GetWWW()); });
}

void AssetLink::LoadAsync(std::shared_ptr<const AssetLink> link, Action<> callback)
{
    const auto whenDone = std::make_shared<Action<>>(std::move(callback));
    AsyncOperationExtension::StartCoroutine([] { return true; },
                                            [link = std::move(link), whenDone] {
                                                link->Load();
                                                (*whenDone)();
                                            });
}
