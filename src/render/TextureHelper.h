#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Texture.h"

enum class TextureFormat
{
    RGBA32,
    RGB565,
    Alpha8
};

// Loads a picture from build/assets by its path, with or without the file extension.
class TextureHelper : public SingletonComponent<TextureHelper>
{
public:
    // Null for a missing file; a small blank texture for an empty path.
    static std::shared_ptr<Texture> LoadImageToTexture(const std::string& imagePath, bool doMipMaps = false);
    static void UnloadTexture(const std::shared_ptr<Texture>&) {} // a texture is freed with its last shared_ptr

    // There is no background loader: the callback is called at once, the returned load key is empty, and the next two
    // functions do nothing.
    static std::string LoadImageToTextureAsync(const std::string& imagePath, Action<std::shared_ptr<Texture>> callback,
                                               bool doMipMaps = false);
    static void CancelLoadAsync(const std::string& /*loadKey*/) {}
    static void Native_AsyncLoadCallback(const std::string& /*json*/) {}

    enum Format // numbers for a native loader; the game has none
    {
        Format_RGBA32 = 0,
        Format_RGB16 = 8,
        Format_A8 = 16
    };
    static constexpr Format TextureFormatToInternal(TextureFormat format)
    {
        return format == TextureFormat::Alpha8   ? Format_A8
               : format == TextureFormat::RGB565 ? Format_RGB16
                                                 : Format_RGBA32;
    }

private:
    REFLECT_IN_SOURCE(TextureHelper)
};
