#include "platform/bundles/AssetBundle.h"

#include "core/CustomDebug.h"
#include "core/PathUtils.h"

#include <charconv>

std::optional<AssetBundle> AssetBundle::Open(std::string_view content)
{
    const auto take = [&content](size_t length) {
        const std::string_view taken = content.substr(0, length);
        content.remove_prefix(taken.size());
        return taken;
    };
    const auto takeLine = [&] {
        const std::string_view line = take(content.find('\n'));
        take(1);
        return line;
    };

    AssetBundle bundle;
    std::vector<std::pair<std::string*, size_t>> files; // where to store each file, and its length
    for (std::string_view line = takeLine(); !line.empty(); line = takeLine())
    {
        size_t length = 0;
        const char* end = line.data() + line.size();
        const char* space = std::from_chars(line.data(), end, length).ptr;
        const std::string name = space == end ? "" : PathUtils::RemovePathExtention({space + 1, end});
        files.emplace_back(&bundle.assets[name].file, length);
    }
    for (const auto& [file, length] : files)
        *file = take(length);
    const bool isWhole = content.empty() && (files.empty() || files.back().first->size() == files.back().second);
    if (isWhole)
        return bundle;
    CustomDebug::LogError("A bundle of assets isn't as long as its first lines say");
    return {};
}

static std::shared_ptr<Texture> Decode(const std::string& png)
{
    Image image = Image::Decode({reinterpret_cast<const uint8_t*>(png.data()), png.size()});
    return image.pixels.empty() ? nullptr : Texture::Create(std::move(image), Texture::Filter::Mipmaps);
}

std::shared_ptr<Texture> AssetBundle::LoadAsset(const std::string& name)
{
    const auto found = assets.find(name);
    if (found == assets.end())
        return nullptr;
    Asset& asset = found->second;
    if (const std::string file = std::exchange(asset.file, ""); !file.empty())
        asset.picture = Decode(file);
    return asset.picture;
}

void AssetBundle::LoadAllAssets()
{
    for (const auto& [name, asset] : assets)
        LoadAsset(name);
}
