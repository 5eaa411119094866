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

// Pixels as they leave a file or a camera: RGBA, premultiplied, from the top left.
struct Image
{
    int32_t width = 0, height = 0;
    std::vector<uint8_t> pixels;

    static Image Decode(std::span<const uint8_t> png); // empty after a log line if it isn't one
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

    // Shared by everybody who asks for the same baked picture of build/assets; a missing one is logged once and shown
    // as a pink square. Without a window only sizes are known.
    static std::shared_ptr<Texture> Load(const std::string& path, Filter filter = Filter::Mipmaps);
    static void ForgetUnused(); // which are kept for a while otherwise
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
    std::string path; // empty if it was created
    Filter filter = Filter::Linear;
    int32_t width = 0, height = 0;
    std::vector<uint8_t> pixels; // of a created one: they outlive the window
    // The picture, and with mipmaps its half and its quarter, as pictures of their own: a software renderer is more
    // than twice as fast if it needn't choose for each pixel. 0 until it is first drawn.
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

    Vector4 borders = {}; // left, bottom, right, top: how far the corners of a stretched picture reach in, in units

    bool isOpaque = false; // no pixel lets through what is behind it
};

class Atlas
{
public:
    // "fighters/31" of build/assets, shared. Empty after a log line if it is missing or broken.
    static std::shared_ptr<const Atlas> Load(const std::string& name);
    // Of a picture made or read at run time.
    static std::shared_ptr<const Atlas> Create(const Image& image, std::vector<AtlasRegion> regions);

    const AtlasRegion* Find(std::string_view name) const;
    const std::vector<AtlasRegion>& Regions() const { return regions; }
    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    const std::string& Name() const { return name; }

private:
    friend class Sprite;
    static const std::shared_ptr<const Atlas>& Missing(); // a pink square, for what can't be found
    void SortRegions();

    std::string name;
    std::shared_ptr<Texture> texture;
    std::vector<AtlasRegion> regions; // by name
};
