#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// A folder of assets and the bundles into which it is packed.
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
    static std::string BundleNameToPathName(std::string_view bundleName); // empty if BundleDefines() has no such name
};

class ProjectSpecific
{
public:
    static std::vector<std::string> GetFirstLoads() { return {"game", "dynassets"}; } // bundles to load at launch
};
