#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Files
{
public:
    // Baked assets are in build/assets, unless the environment variable OVERARM_ASSETS names another folder.
    static std::string AssetPath(std::string_view name);
    static void SetAssetFolder(std::string folder);

    static std::optional<std::string> ReadText(const std::string& path); // empty if it can't be read
    static std::optional<std::string> ReadAsset(std::string_view name);  // logged if it is missing
    static bool Exists(const std::string& path);
    static std::vector<std::string> DamagedAssets(); // baked files that are missing or have changed in length

    // Writes a new file beside the old one, syncs it and then renames it, so that `path` never holds half a file.
    // Returns false after logging an error, for example on a full disk; the old file is then unchanged.
    static bool WriteWhole(const std::string& path, std::string_view content);

    // The number of files read so far. It must not grow during a match.
    static int64_t ReadCount();
};
