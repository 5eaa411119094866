/*
 * Turns a picture path into the path of the matching ".picture" file and loads that if it exists.
 */
#include "render/TextureHelper.h"

#include "engine/Files.h"

REFLECT_FIELDS(TextureHelper)

std::shared_ptr<Texture> TextureHelper::LoadImageToTexture(const std::string& imagePath, bool doMipMaps)
{
    if (imagePath.empty())
    {
        constexpr int32_t side = 16;
        return Texture::Create({side, side, std::vector<uint8_t>(side * side * 4)});
    }
    // A dot counts as an extension only behind the last slash: "a/b.png" becomes "a/b.picture",
    // while "a.b/c" keeps its folder and becomes "a.b/c.picture".
    const size_t slash = imagePath.rfind('/'), dot = imagePath.rfind('.');
    const bool hasEnding = dot != imagePath.npos && (slash == imagePath.npos || dot > slash);
    // A count of npos takes the whole path.
    const std::string file = imagePath.substr(0, hasEnding ? dot : imagePath.npos) + ".picture";
    return Files::Exists(Files::AssetPath(file))
               ? Texture::Load(file, doMipMaps ? Texture::Filter::Mipmaps : Texture::Filter::Linear)
               : nullptr;
}

std::string TextureHelper::LoadImageToTextureAsync(const std::string& imagePath,
                                                   Action<std::shared_ptr<Texture>> callback, bool doMipMaps)
{
    callback(LoadImageToTexture(imagePath, doMipMaps));
    return "";
}
