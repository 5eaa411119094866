#pragma once

#include "core/ScriptableSingleton.h"
#include "platform/native/NxAndroidJavaSingletone.h"

#include <map>

struct NxAppsflyerSettings : ScriptableSingleton<NxAppsflyerSettings>
{
    std::string appID, devKey;
    bool enableDebug = false;

    REFLECT(NxAppsflyerSettings, appID, devKey, enableDebug)
};

// An attribution service: it finds out which ad brought a player to the game.
class NxAppsflyerManager : public NxAndroidJavaSingletone<NxAppsflyerManager>
{
public:
    static void Initialize()
    {
        const NxAppsflyerSettings& settings = *NxAppsflyerSettings::Instance();
        CallStatic("NxInit", settings.devKey, settings.enableDebug);
    }
    static void LogEvent(std::string_view /*name*/, const std::string& /*value*/) {}
    static void LogRichEvent(std::string_view /*name*/, const std::map<std::string, std::string>& /*parameters*/) {}
};
