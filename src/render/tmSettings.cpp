#include "render/tmSettings.h"

#include "engine/Screen.h"

#include <algorithm>

const tmPlatform* tmSettings::GetPlatformWithName(std::string_view name) const
{
    const auto found = std::find_if(texturePlatforms.begin(), texturePlatforms.end(),
                                    [name](const tmPlatform& platform) { return platform.name == name; });
    return found == texturePlatforms.end() ? nullptr : &*found;
}

const tmPlatform& tmSettings::Choose(tmPlatform& platform, std::string_view name, std::string_view use) const
{
    if (const tmPlatform* found = platform.name.empty() ? GetPlatformWithName(name) : nullptr)
    {
        platform = *found;
        CustomDebug::Log(std::string(use) + " platform : " + platform.name);
    }
    return platform;
}

const tmPlatform& tmSettings::CurrentPlatform() { return Choose(currentPlatform, "Android FullHD", "texture"); }

const tmPlatform& tmSettings::LightmapPlatform()
{
    const int32_t height = Screen::Height();
    return Choose(lightmapPlatform,
                  height < 1000   ? "Android HD"
                  : height < 1400 ? "Android FullHD"
                                  : "Android QuadHD",
                  "lightmap");
}
