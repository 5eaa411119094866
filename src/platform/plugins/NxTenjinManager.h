#pragma once

#include "core/ScriptableSingleton.h"
#include "platform/native/NxAndroidJavaSingletone.h"

struct NxTenjinSettings : ScriptableSingleton<NxTenjinSettings>
{
    std::string apiKey;

    REFLECT(NxTenjinSettings, apiKey)
};

// An attribution service: it finds out which ad brought a player to the game.
class NxTenjinManager : public NxAndroidJavaSingletone<NxTenjinManager>
{
public:
    static void Initialize() { CallStatic("NxTenjinManagerInit", NxTenjinSettings::Instance()->apiKey); }
    static void LogEvent(std::string_view /*name*/, const std::string& /*value*/) {}
};
