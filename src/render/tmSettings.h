#pragma once

#include "core/Guid.h"
#include "core/ScriptableSingleton.h"

// A class of devices, which has atlases of its own.
struct tmPlatform
{
    std::string name, postfix; // of resources, such as "@hd"
    float scale = 1;
    std::string guid = Guid::New().ToString();

    bool operator==(const tmPlatform& other) const { return guid == other.guid; }
    REFLECT(tmPlatform, name, postfix, scale, guid)
};

// How meshes of the scenery get their pictures.
struct tmSettings : ScriptableSingleton<tmSettings>
{
    std::vector<tmPlatform> texturePlatforms{
        {"Android HD", "@hd", 1.5f}, {"Android FullHD", "@fhd", 2.25f}, {"Android QuadHD", "@qhd", 3}};
    const std::vector<tmPlatform>& allPlatfrorms() const { return texturePlatforms; }
    const tmPlatform* GetPlatformWithName(std::string_view name) const;

    const tmPlatform& CurrentPlatform(); // the same on every screen
    const tmPlatform& LightmapPlatform(); // by the screen's height

    bool rebuildMesh = true; // a mesh shows its part of the atlas, not all of it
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
