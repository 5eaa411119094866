#pragma once

#include "engine/Texture.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Pictures in one file: a line for each, with its length in bytes and its name, an empty line, and their PNG files one
// after the other.
//
//     20480 Hero.png
//     9211 Scenes/Sky.png
class AssetBundle
{
public:
    static std::optional<AssetBundle> Open(std::string_view content); // none after a log line if it is damaged

    std::shared_ptr<Texture> LoadAsset(const std::string& name); // without its ending; none if there is no such picture
    void LoadAllAssets();

private:
    struct Asset
    {
        std::string file; // until the picture is made
        std::shared_ptr<Texture> picture;
    };
    std::map<std::string, Asset> assets;
};
