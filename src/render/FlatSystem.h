#pragma once

#include <array>
#include <cstdint>
#include <string_view>

struct FlatAssetPlatform
{
    std::string_view name;
    float scale; // pixels of a picture in one unit
};

// Pictures are baked for one platform only: 2x, with two pixels per unit.
class FlatSystem
{
public:
    static constexpr std::string_view platform1X = "1x", platform2X = "2x", platform4X = "4x";
    static constexpr std::array<FlatAssetPlatform, 3> assetPlatforms{
        {{platform1X, 1}, {platform2X, 2}, {platform4X, 4}}};

    static constexpr std::string_view CurrentPlatform() { return platform2X; }
    static constexpr bool IsRetina() { return CurrentPlatform() == platform4X; }
    static constexpr const FlatAssetPlatform* GetAssetPlatform(std::string_view name) // null for an unknown name
    {
        for (const FlatAssetPlatform& platform : assetPlatforms)
            if (platform.name == name)
                return &platform;
        return nullptr;
    }
};
