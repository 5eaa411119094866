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

// Loads a picture of build/assets by its path, with or without the ending.
class TextureHelper : public SingletonComponent<TextureHelper>
{
public:
    // Without a path a small blank one; none if there is no such file.
    static std::shared_ptr<Texture> LoadImageToTexture(const std::string& imagePath, bool doMipMaps = false);
    static void UnloadTexture(const std::shared_ptr<Texture>&) {} // it goes with the last who holds it

    // The device has no loader that works in the background. So this answers at once, the key that it gives for the
    // load is empty, and no load is ever under way to be cancelled or reported.
    static std::string LoadImageToTextureAsync(const std::string& imagePath, Action<std::shared_ptr<Texture>> callback,
                                               bool doMipMaps = false);
    static void CancelLoadAsync(const std::string& /*loadKey*/) {}
    static void Native_AsyncLoadCallback(const std::string& /*json*/) {}

    enum Format // as a device's loader counts them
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
