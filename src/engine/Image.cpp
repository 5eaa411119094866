#include "engine/Log.h"
#include "engine/Texture.h"

#include <png.h>

Image Image::Decode(std::span<const uint8_t> png)
{
    png_image reader{};
    reader.version = PNG_IMAGE_VERSION;
    Image image;
    if (png_image_begin_read_from_memory(&reader, png.data(), png.size()))
    {
        constexpr uint32_t largestSide = 8192; // pixels; a small downloaded file may claim any size
        if (reader.width > largestSide || reader.height > largestSide)
        {
            Log::Error("A picture is too large: " + std::to_string(reader.width) + " x " +
                       std::to_string(reader.height));
            png_image_free(&reader);
            return {};
        }
        reader.format = PNG_FORMAT_RGBA;
        image.width = static_cast<int32_t>(reader.width);
        image.height = static_cast<int32_t>(reader.height);
        image.pixels.resize(PNG_IMAGE_SIZE(reader));
        if (png_image_finish_read(&reader, nullptr, image.pixels.data(), 0, nullptr))
            return image;
    }
    Log::Error(std::string("Can't decode a picture: ") + reader.message);
    png_image_free(&reader);
    return {};
}

bool Image::SavePng(const std::string& path) const
{
    png_image writer{};
    writer.version = PNG_IMAGE_VERSION;
    writer.width = static_cast<png_uint_32>(width);
    writer.height = static_cast<png_uint_32>(height);
    writer.format = PNG_FORMAT_RGBA;
    writer.flags = PNG_IMAGE_FLAG_FAST;
    if (png_image_write_to_file(&writer, path.c_str(), 0, pixels.data(), 0, nullptr))
        return true;
    Log::Error("Can't write the picture " + path + ": " + writer.message);
    return false;
}
