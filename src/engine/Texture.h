#pragma once

#include "engine/Maths.h"

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

class Material;

// A picture's pixels: RGBA, in rows from the top left. Textures need them premultiplied.
struct Image
{
    int32_t width = 0, height = 0;
    std::vector<uint8_t> pixels;

    static Image Decode(std::span<const uint8_t> png); // empty if it can't be decoded, which is logged
    bool SavePng(const std::string& path) const;
};

class Texture
{
public:
    enum class Filter
    {
        Nearest,
        Linear,
        Mipmaps
    };

    // Loads a baked picture of build/assets. All callers with the same path share one texture. A missing picture is
    // logged once and shown as a pink square. Without a window only the size is read at first.
    static std::shared_ptr<Texture> Load(const std::string& path, Filter filter = Filter::Mipmaps);
    static void ForgetUnused(); // frees the textures that are kept although nothing uses them
    static std::shared_ptr<Texture> Create(Image image, Filter filter = Filter::Linear);
    static std::shared_ptr<Texture> White();
    static std::shared_ptr<Texture> Black();
    ~Texture();

    void Update(int32_t x, int32_t y, const Image& part);
    int32_t Width() const { return width; }
    int32_t Height() const { return height; }
    bool HasMipmaps() const { return filter == Filter::Mipmaps; }
    const std::string& Name() const { return name; }

private:
    friend class Atlas;
    friend class Graphics;

    std::string name;
    std::string path; // empty if made by Create()
    Filter filter = Filter::Linear;
    int32_t width = 0, height = 0;
    std::vector<uint8_t> pixels; // empty: they are read from `path`
    // GL textures of the picture and, with mipmaps, of its half and quarter size; 0 until uploaded. A single one with
    // all sizes would be drawn more slowly by software renderers.
    std::array<uint32_t, 3> handles{};

    friend class Material;
    std::array<std::weak_ptr<Material>, 3> plainMaterials; // by blend mode
};

struct AtlasRegion
{
    std::string name;
    Rect uv; // 0 to 1, y down from the top
    Vector2 size; // units
    Vector2 pivot; // the drawing's origin, in units from the region's lower left corner

    Vector4 borders = {}; // in units: left, bottom, right, top; these edges keep their width when stretched

    bool isOpaque = false; // every pixel hides what is behind it
};

class Atlas
{
public:
    // Loads an atlas such as "fighters/31" from build/assets, shared by all callers. Null if it is missing or broken,
    // which is logged.
    static std::shared_ptr<const Atlas> Load(const std::string& name);
    static std::shared_ptr<const Atlas> Create(const Image& image, std::vector<AtlasRegion> regions);

    const AtlasRegion* Find(std::string_view name) const;
    const std::vector<AtlasRegion>& Regions() const { return regions; }
    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    const std::string& Name() const { return name; }

private:
    friend class Sprite;
    static const std::shared_ptr<const Atlas>& Missing(); // a pink square, shown for pictures that can't be found
    void SortRegions();

    std::string name;
    std::shared_ptr<Texture> texture;
    std::vector<AtlasRegion> regions; // sorted by name
};
