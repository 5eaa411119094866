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
    if (implementation)
        implementation->SetEnvironment(environment);
}

void KestromManager::SetSender()
{
    if (implementation)
        implementation->SetSender(SENDER_TYPE);
}

void KestromManager::SetGameName()
{
    if (implementation)
        implementation->SetGameName(gameName);
}

// The game doesn't care how its events fare.
void KestromManager::SetCallbacks()
{
    if (!implementation)
        return;
    implementation->SetOnStartCallback([] {});
    implementation->SetOnStopCallback([] {});
    implementation->SetSendSuccessCallback([] {});
    implementation->SetSendErrorCallback([] {});
    implementation->SetTransmissionSuccessCallback([](const std::string&, const std::string&) {});
    implementation->SetTransmissionFailureCallback([](int32_t, const std::string&) {});
}

KestromImplementation::Texts KestromManager::GetGlobalParameters() const
{
    return implementation ? implementation->GetGlobalParameters() : KestromImplementation::Texts();
}

void KestromManager::SetGlobalParameters(const KestromImplementation::Parameters& parameters)
{
    if (implementation)
        implementation->SetGlobalParameters(parameters);
}

void KestromManager::AddGlobalParameter(const std::string& key, const std::string& value)
{
    if (implementation)
        implementation->AddGlobalParameter(key, value);
}

void KestromManager::SetMaxNumberOfEventsPerPackage(int32_t eventsNumber)
{
    if (implementation)
        implementation->SetMaxNumberOfEventsPerPackage(eventsNumber);
}

void KestromManager::SetTransmissionInterval(int32_t interval)
{
    if (implementation)
        implementation->SetTransmissionInterval(interval);
}

void KestromManager::SetSerializationInterval(int32_t interval)
{
    if (implementation)
        implementation->SetSerializationInterval(interval);
}

std::string KestromManager::GetPathForSavedFile() const
{
    return implementation ? implementation->GetPathForSavedFile() : "";
}

void KestromManager::PostEvent(const std::string& eventType, const KestromImplementation::Parameters& eventParameters)
{
    if (implementation)
        implementation->PostEvent(eventType, eventParameters);
}

void KestromManager::PostClientInitEvent(bool pushNotificationsEnabled, const std::string& pushToken,
                                         const std::string& facebookID, const std::string& facebookIDforBusiness,
                                         const std::string& googlePlusID, const std::string& googleGamerID,
                                         const std::string& corvaneID, const std::string& dateOfBirth,
                                         const std::string& gender, const std::string& userID,
                                         const std::string& sessionID)
{
    if (implementation)
        implementation->PostClientInitEvent(pushNotificationsEnabled, pushToken, facebookID, facebookIDforBusiness,
                                            googlePlusID, googleGamerID, corvaneID, dateOfBirth, gender, userID,
                                            sessionID);
}

std::string KestromManager::GetDbgParameter_str(const std::string& paramName,
                                                const std::function<std::string()>& getter)
{
    const std::string value = getter ? getter() : "NO GETTER";
    return paramName + ": " + (value.empty() ? "NULL OR EMPTY" : value);
}

std::string KestromManager::GetDbgParameter_int(const std::string& paramName, const std::function<int32_t()>& getter)
{
    return paramName + ": " + (getter ? std::to_string(getter()) : "NO GETTER");
}
