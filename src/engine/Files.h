#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Files
{
public:
    // Baked assets stand beside the program (build/assets), or where OVERARM_ASSETS says.
    static std::string AssetPath(std::string_view name);
    static void SetAssetFolder(std::string folder);

    static std::optional<std::string> ReadText(const std::string& path); // empty if it can't be read
    static std::optional<std::string> ReadAsset(std::string_view name);  // logged if it is missing
    static bool Exists(const std::string& path);
    static std::vector<std::string> DamagedAssets(); // baked files that are missing, or not as long as they were

    // Written beside the old file, synced and renamed: the old one or the new one is there, never a half. False after a
    // log line, on a full disk for example; the old file is then untouched.
    static bool WriteWhole(const std::string& path, std::string_view content);

    // Files read so far: during a match it must not grow.
    static int64_t ReadCount();
};
