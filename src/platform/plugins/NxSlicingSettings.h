#pragma once

#include "core/ScriptableSingleton.h"

// Lists pictures by the screens that they are for. Not used at present.
struct NxSlicingSettings : ScriptableSingleton<NxSlicingSettings>
{
    std::vector<std::string> universalTextures, nonretinaOnlyTextures, retinaOnlyTextures, platformTextures;

    REFLECT(NxSlicingSettings, universalTextures, nonretinaOnlyTextures, retinaOnlyTextures, platformTextures)
};
