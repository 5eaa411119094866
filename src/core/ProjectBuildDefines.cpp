/*
 * Holds the fixed lists of launch scenes and bundle folders, and finds a folder by its bundle's
 * name. Each list is built on the first call and then shared by reference.
 */
#include "core/ProjectBuildDefines.h"

const std::vector<std::string>& ProjectBuildDefines::LaunchScenes()
{
    static const std::vector<std::string> scenes{"LaunchScene"};
    return scenes;
}

const std::vector<BundleDefine>& ProjectBuildDefines::BundleDefines()
{
    static const std::vector<BundleDefine> defines{
        {.BundlePath = "Assets/AssetBundles/_Scenes",
         .BundleName = "",
         .IgnoreNames = LaunchScenes(),
         .IsSeperate = true},
        {.BundlePath = "Assets/AssetBundles/dynassets/FlatTextures", .BundleName = "dynassets"},
    };
    return defines;
}

std::string ProjectBuildDefines::BundleNameToPathName(std::string_view bundleName)
{
    // Folders with IsSeperate are skipped, since their items don't share one bundle name.
    for (const BundleDefine& define : BundleDefines())
        if (!define.IsSeperate && define.BundleName == bundleName)
            return define.BundlePath;
    return "";
}
