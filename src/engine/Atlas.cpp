#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Texture.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <unordered_set>

std::shared_ptr<const Atlas> Atlas::Load(const std::string& name)
{
    static std::unordered_map<std::string, std::weak_ptr<const Atlas>> loaded;
    std::weak_ptr<const Atlas>& known = loaded[name];
    if (auto atlas = known.lock())
        return atlas;

    static std::unordered_set<std::string> broken; // each is logged once
    if (broken.contains(name))
        return {};
    const auto text = Files::ReadAsset(name + ".atlas.json");
    if (!text)
    {
        broken.insert(name);
        return {};
    }
    auto atlas = std::make_shared<Atlas>();
    try
    {
        const auto json = nlohmann::json::parse(*text);
        const std::string picture = json.at("image");
        atlas->name = name;
        atlas->texture = Texture::Load((std::filesystem::path(name).parent_path() / picture).string());

        const float width = static_cast<float>(atlas->texture->Width());
        const float height = static_cast<float>(atlas->texture->Height());
        const float scale = json.value("scale", 1.0f);
        for (const auto& [regionName, region] : json.at("regions").items())
        {
            const float x = region.at("x"), y = region.at("y"), w = region.at("w"), h = region.at("h");
            const float pivotX = region.value("px", w / 2), pivotY = region.value("py", h / 2);
            const auto slice = region.value("slice", std::array<float, 4>{}); // border widths: left, top, right, bottom
            atlas->regions.push_back(
                {.name = regionName,
                 .uv = {x / width, y / height, w / width, h / height},
                 .size = Vector2{w, h} / scale,
                 .pivot = Vector2{pivotX, h - pivotY} / scale,
                 .borders = {slice[0] / scale, slice[3] / scale, slice[2] / scale, slice[1] / scale},
                 .isOpaque = region.value("opaque", false)});
        }
    }
    catch (const nlohmann::json::exception& error)
    {
        Log::Error("The atlas " + name + " is broken: " + error.what());
        broken.insert(name);
        return {};
    }
    atlas->SortRegions();
    known = atlas;
    return atlas;
}

static bool IsOpaque(const Image& image, const Rect& uv)
{
    const auto pixel = [](float share, int32_t size) {
        return static_cast<int32_t>(std::lround(share * static_cast<float>(size)));
    };
    for (int32_t y = pixel(uv.y, image.height); y < pixel(uv.MaxY(), image.height); y++)
        for (int32_t x = pixel(uv.x, image.width); x < pixel(uv.MaxX(), image.width); x++)
            if (image.pixels[static_cast<size_t>((y * image.width + x) * 4 + 3)] != 255)
                return false;
    return true;
}

std::shared_ptr<const Atlas> Atlas::Create(const Image& image, std::vector<AtlasRegion> regions)
{
    auto atlas = std::make_shared<Atlas>();
    atlas->texture = Texture::Create(image);
    atlas->regions = std::move(regions);
    for (AtlasRegion& region : atlas->regions)
        region.isOpaque = IsOpaque(image, region.uv);
    atlas->SortRegions();
    return atlas;
}

void Atlas::SortRegions()
{
    std::sort(regions.begin(), regions.end(),
              [](const AtlasRegion& a, const AtlasRegion& b) { return a.name < b.name; });
}

const std::shared_ptr<const Atlas>& Atlas::Missing()
{
    static const auto missing =
        Create({1, 1, {255, 0, 200, 255}}, {{.name = "", .uv = {0, 0, 1, 1}, .size = {64, 64}, .pivot = {32, 32}}});
    return missing;
}

const AtlasRegion* Atlas::Find(std::string_view regionName) const
{
    const auto found =
        std::lower_bound(regions.begin(), regions.end(), regionName,
                         [](const AtlasRegion& region, std::string_view wanted) { return region.name < wanted; });
    return found != regions.end() && found->name == regionName ? &*found : nullptr;
}
