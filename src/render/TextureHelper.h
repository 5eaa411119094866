#pragma once

#include "core/SingletonComponent.h"
#include "engine/Texture.h"

// Loads a picture of build/assets by its path, with or without the ending.
class TextureHelper : public SingletonComponent<TextureHelper>
{
public:
    // Without a path a small blank one; none if there is no such file.
    static std::shared_ptr<Texture> LoadImageToTexture(const std::string& imagePath, bool doMipMaps = false);
    static void UnloadTexture(const std::shared_ptr<Texture>&) {} // it goes with the last who holds it

private:
    REFLECT_IN_SOURCE(TextureHelper)
};
