#include "engine/Texture.h"

#include "engine/Files.h"
#include "engine/Graphics.h"
#include "engine/LoadedPictures.h"
#include "engine/Log.h"
#include "engine/PictureRows.h"
#include "engine/Window.h"

#include <algorithm>
#include <array>

static std::shared_ptr<Texture> CreatePlain(std::array<uint8_t, 4> color)
{
    return Texture::Create({1, 1, {color.begin(), color.end()}}, Texture::Filter::Nearest);
}

// Loaded textures, the last requested one at the end. Those that nothing else uses are kept up to spareMemory, for
// screens that are opened again.
static std::vector<std::shared_ptr<Texture>> recent;
constexpr size_t spareMemory = 32 << 20; // bytes

static void Keep(const std::shared_ptr<Texture>& texture)
{
    const auto known = std::find(recent.begin(), recent.end(), texture);
    if (known == recent.end())
        recent.push_back(texture);
    else
        std::rotate(known, known + 1, recent.end());

    size_t spare = 0;
    for (auto kept = recent.rbegin(); kept != recent.rend(); ++kept)
        if (kept->use_count() == 1)
        {
            spare += static_cast<size_t>((*kept)->Width()) * static_cast<size_t>((*kept)->Height()) * 4;
            if (spare > spareMemory)
                kept->reset();
        }
    std::erase(recent, nullptr);
}

void Texture::ForgetUnused() { recent.clear(); }

static std::unordered_map<std::string, std::weak_ptr<Texture>> loaded;

std::vector<std::string> LoadedPictures()
{
    std::vector<std::string> names;
    for (const auto& [name, texture] : loaded)
        if (!texture.expired())
            names.push_back(name);
    std::sort(names.begin(), names.end());
    return names;
}

std::shared_ptr<Texture> Texture::Load(const std::string& path, Filter filter)
{
    std::weak_ptr<Texture>& known = loaded[path];
    if (auto texture = known.lock())
    {
        Keep(texture);
        return texture;
    }

    auto texture = std::make_shared<Texture>();
    texture->name = path;
    texture->path = Files::AssetPath(path);
    texture->filter = filter;
    if (!PictureRows::ReadSize(texture->path, texture->width, texture->height))
    {
        static std::vector<std::shared_ptr<Texture>> missing; // kept, so that each is logged once
        Log::Error("The picture " + path + " is missing or broken");
        texture = CreatePlain({255, 0, 200, 255});
        texture->name = path;
        missing.push_back(texture);
    }
    else if (Window::IsOpen()) // at once, so that the file isn't read during a match
        Graphics::Upload(*texture);
    known = texture;
    Keep(texture);
    return texture;
}

std::shared_ptr<Texture> Texture::Create(Image image, Filter filter)
{
    auto texture = std::make_shared<Texture>();
    texture->width = image.width;
    texture->height = image.height;
    texture->pixels = std::move(image.pixels);
    texture->filter = filter;
    return texture;
}

std::shared_ptr<Texture> Texture::White()
{
    static const auto white = CreatePlain({255, 255, 255, 255});
    return white;
}

std::shared_ptr<Texture> Texture::Black()
{
    static const auto black = CreatePlain({0, 0, 0, 255});
    return black;
}

Texture::~Texture() { Graphics::Forget(*this); }

void Texture::Update(int32_t x, int32_t y, const Image& part)
{
    const bool fits = x >= 0 && y >= 0 && x + part.width <= width && y + part.height <= height;
    if (!fits || pixels.empty())
    {
        Log::Error("A part doesn't fit into the picture " + name);
        return;
    }
    for (int32_t row = 0; row < part.height; row++)
        std::copy_n(part.pixels.begin() + row * part.width * 4, part.width * 4,
                    pixels.begin() + ((y + row) * width + x) * 4);
    Graphics::UpdateTexture(*this, x, y, part);
}
