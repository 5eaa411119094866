#pragma once

#include "core/ScriptableSingleton.h"
#include "platform/native/NxAndroidJavaSingletone.h"

struct NxTenjinSettings : ScriptableSingleton<NxTenjinSettings>
{
    std::string apiKey;

    REFLECT(NxTenjinSettings, apiKey)
};

// Tells which advertisement a player came from.
class NxTenjinManager : public NxAndroidJavaSingletone<NxTenjinManager>
{
public:
    static void Initialize() { CallStatic("NxTenjinManagerInit", NxTenjinSettings::Instance()->apiKey); }
    static void LogEvent(std::string_view /*name*/, const std::string& /*value*/) {}
};
