#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Which folders of assets are packed into which bundles.
struct BundleDefine
{
    std::string BundlePath;
    std::string BundleName; // empty: each item of the folder is a bundle of its own
    std::vector<std::string> IgnoreNames = {};
    bool IsSeperate = false;
    int32_t SplitSize = 0;
};

class ProjectBuildDefines
{
public:
    static const std::vector<std::string>& LaunchScenes(); // in the application itself, not in a bundle
    static const std::vector<BundleDefine>& BundleDefines();
    static std::string BundleNameToPathName(std::string_view bundleName); // empty for an unknown one
};

class ProjectSpecific
{
public:
    static std::vector<std::string> GetFirstLoads() { return {"game", "dynassets"}; } // before the game's scene
};
