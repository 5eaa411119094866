#pragma once

#include "core/ScriptableSingleton.h"

// Which pictures a build cuts into slices, by the screens that they are for. The game itself doesn't ask.
struct NxSlicingSettings : ScriptableSingleton<NxSlicingSettings>
{
    std::vector<std::string> universalTextures, nonretinaOnlyTextures, retinaOnlyTextures, platformTextures;

    REFLECT(NxSlicingSettings, universalTextures, nonretinaOnlyTextures, retinaOnlyTextures, platformTextures)
};
