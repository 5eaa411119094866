#pragma once

#include "core/ScriptableSingleton.h"
#include "platform/native/AndroidManifestElement.h"
#include "platform/native/NxAndroidJavaSingletone.h"

struct NxFabricSettings : ScriptableSingleton<NxFabricSettings>
{
    std::string apiKey;
    bool enableDebug = false;
    std::vector<AndroidManifestElement> androidManifestElements;

    static std::vector<AndroidManifestElement> AndroidManifestElements()
    {
        return AndroidManifestElement::WithKey(Instance()->androidManifestElements, Instance()->apiKey);
    }

    REFLECT(NxFabricSettings, apiKey, enableDebug, androidManifestElements)
};

// Collects reports of crashes.
class NxFabricManager : public NxAndroidJavaSingletone<NxFabricManager>
{
public:
    static void Initialize() { CallStatic("NxFabricManagerInit", NxFabricSettings::Instance()->enableDebug); }
};
