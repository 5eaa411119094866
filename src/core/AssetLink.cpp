#include "core/AssetLink.h"

#include "core/CustomDebug.h"
#include "engine/Template.h"

#include <map>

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

SceneObject* AssetLink::GetAsset() const
{
    if (IsEmpty())
        return nullptr;
    const std::string_view path = assetGUID;
    const size_t slash = path.find('/');
    const auto source = Sources().find(path.substr(0, slash));
    SceneObject* asset =
        source != Sources().end() && slash != path.npos ? source->second(path.substr(slash + 1)) : nullptr;
    if (!asset)
        CustomDebug::LogError("There is no asset " + assetGUID);
    return asset;
}

SceneObject* AssetLink::GetInstance() const
{
    const SceneObject* asset = GetAsset();
    return asset ? Instantiate(asset) : nullptr;
}
