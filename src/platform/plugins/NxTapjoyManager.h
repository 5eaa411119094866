#pragma once

#include "core/ScriptableSingleton.h"
#include "platform/native/AndroidManifestElement.h"
#include "platform/native/NxAndroidJavaSingletone.h"

struct NxTapjoySettings : ScriptableSingleton<NxTapjoySettings>
{
    std::string appKey;
    bool enableDebug = false, linkFramework = false;
    std::vector<AndroidManifestElement> androidManifestElements;

    REFLECT(NxTapjoySettings, appKey, enableDebug, linkFramework, androidManifestElements)
};

// A marketing service that counts events.
class NxTapjoyManager : public NxAndroidJavaSingletone<NxTapjoyManager>
{
public:
    static void Initialize()
    {
        const NxTapjoySettings& settings = *NxTapjoySettings::Instance();
        CallStatic("NxTapjoyManagerInit", settings.appKey, settings.enableDebug);
    }

    // `value` can be left out.
    template <std::same_as<int32_t>... Value>
    static void LogEvent(const std::string& name, const std::string& category, const std::string& param1,
                         const std::string& param2, Value... value)
    {
        CallStatic("NxTapjoyManagerLogEvent", name, category, param1, param2, value...);
    }
};
