/*
 * Chooses between development and production values by build type and finds the service that
 * receives the manager's calls. SetApiKey and SetHmacKey only fill fields, while SetEnvironment
 * also informs the service.
 */
#include "platform/telemetry/KestromManager.h"

#include "platform/publisher/PluginsUtils.h"

void KestromManager::SetApiKey() { apikey = PluginsUtils::IsDevelopmentBuild() ? apikeyDevelopment : apikeyProduction; }

void KestromManager::SetHmacKey()
{
    hmacKey = PluginsUtils::IsDevelopmentBuild() ? hmacKeyDevelopment : hmacKeyProduction;
}

void KestromManager::SetEnvironment()
{
    environment = PluginsUtils::IsDevelopmentBuild() ? "development" : "production";
    Implementation().SetEnvironment(environment);
}

// The game ignores what the service reports.
void KestromManager::SetCallbacks()
{
    KestromImplementation& service = Implementation();
    service.SetOnStartCallback([] {});
    service.SetOnStopCallback([] {});
    service.SetSendSuccessCallback([] {});
    service.SetSendErrorCallback([] {});
    service.SetTransmissionSuccessCallback([](const std::string&, const std::string&) {});
    service.SetTransmissionFailureCallback([](int32_t, const std::string&) {});
}

KestromImplementation& KestromManager::Implementation() const
{
    // The static object lives on after the call, so the returned reference stays valid. The choice
    // is made anew on each call, so a service set later is used from then on.
    static KestromImplementation none;
    return implementation ? *implementation : none;
}

std::string KestromManager::GetDbgParameter_str(const std::string& paramName,
                                                const std::function<std::string()>& getter)
{
    // A missing getter and an empty result read differently: "id: NO GETTER" against "id: NULL OR
    // EMPTY".
    const std::string value = getter ? getter() : "NO GETTER";
    return paramName + ": " + (value.empty() ? "NULL OR EMPTY" : value);
}

std::string KestromManager::GetDbgParameter_int(const std::string& paramName, const std::function<int32_t()>& getter)
{
    return paramName + ": " + (getter ? std::to_string(getter()) : "NO GETTER");
}
