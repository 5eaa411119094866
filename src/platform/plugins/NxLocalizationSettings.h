#pragma once

#include "core/ScriptableSingleton.h"

struct SystemLocalization
{
    std::string language, languageTwoLetterCode;

    REFLECT(SystemLocalization, language, languageTwoLetterCode)
};

// The languages that the app's package declares to the device.
struct NxLocalizationSettings : ScriptableSingleton<NxLocalizationSettings>
{
    std::vector<SystemLocalization> availableLocalizations;

    REFLECT(NxLocalizationSettings, availableLocalizations)
};
