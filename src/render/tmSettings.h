#pragma once

#include "core/Guid.h"
#include "core/ScriptableSingleton.h"

// A kind of device, which may have its own atlases.
struct tmPlatform
{
    std::string name, postfix; // postfix: of resource names, such as "@hd"
    float scale = 1;
    std::string guid = Guid::New().ToString();

    bool operator==(const tmPlatform& other) const { return guid == other.guid; }
    REFLECT(tmPlatform, name, postfix, scale, guid)
};

// How meshes get their pictures from atlases.
struct tmSettings : ScriptableSingleton<tmSettings>
{
    std::vector<tmPlatform> texturePlatforms{
        {"Android HD", "@hd", 1.5f}, {"Android FullHD", "@fhd", 2.25f}, {"Android QuadHD", "@qhd", 3}};
    const std::vector<tmPlatform>& allPlatfrorms() const { return texturePlatforms; }
    const tmPlatform* GetPlatformWithName(std::string_view name) const;

    const tmPlatform& CurrentPlatform(); // the same on every device
    const tmPlatform& LightmapPlatform(); // chosen by the screen's height

    bool rebuildMesh = true; // true: a mesh shows only its own picture of the atlas
    bool batching = true;
    bool isImmediateTextureLoadEnabled = true;
    bool isAtlasesPreloadEnabled = false;
    bool isAtlasesUnloadEnabled = true;

    REFLECT(tmSettings, texturePlatforms, rebuildMesh, batching, isImmediateTextureLoadEnabled, isAtlasesPreloadEnabled,
            isAtlasesUnloadEnabled)

private:
    const tmPlatform& Choose(tmPlatform& platform, std::string_view name, std::string_view use) const;
    tmPlatform currentPlatform, lightmapPlatform;
};
