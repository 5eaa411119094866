/*
 * Gives game code one component to talk to, whichever telemetry service is behind it. The
 * forwarding functions go through Implementation(), which supplies a do-nothing service when none
 * is set, so they need no null check. Several other functions are deliberately empty and never
 * reach a service. The manager also keeps the configured template values apart from the values in
 * use, which SetApiKey, SetHmacKey and SetEnvironment fill in.
 */
#pragma once

#include "engine/Component.h"
#include "platform/telemetry/KestromImplementation.h"

// The publisher's telemetry: passes calls on to a service. The game sets no service, so nothing is sent.
class KestromManager : public Component
{
public:
    static constexpr bool LOGS_ARE_ENABLED = false;
    static constexpr const char* SENDER_TYPE = "client";

    void SetImplementation() {} // the game has no service to set
    // Call this before the other setters. Nothing is repeated for a new service: a sender or game
    // name set earlier went to the previous one. Only the callbacks carry over, because they are
    // static.
    void SetImplementation(KestromImplementation* value) { implementation = value; }
    void SetApiKey();
    void SetHmacKey();
    void SetEnvironment();
    void SetSender() { Implementation().SetSender(SENDER_TYPE); }
    void SetGameName() { Implementation().SetGameName(gameName); }
    void SetCallbacks();
    void SetUserId(const std::string&) {}
    void SetSessionId(const std::string&) {}

    KestromImplementation::Texts GetGlobalParameters() const { return Implementation().GetGlobalParameters(); }
    void SetGlobalParameters(const KestromImplementation::Parameters& parameters)
    {
        Implementation().SetGlobalParameters(parameters);
    }
    void AddGlobalParameter(const std::string& key, const std::string& value)
    {
        Implementation().AddGlobalParameter(key, value);
    }
    void SetMaxNumberOfEventsPerPackage(int32_t eventsNumber)
    {
        Implementation().SetMaxNumberOfEventsPerPackage(eventsNumber);
    }
    // The intervals aren't checked here, so zero or a negative number reaches the service as it
    // is.
    void SetTransmissionInterval(int32_t interval) { Implementation().SetTransmissionInterval(interval); }
    void SetSerializationInterval(int32_t interval) { Implementation().SetSerializationInterval(interval); }
    std::string GetPathForSavedFile() const { return Implementation().GetPathForSavedFile(); }

    // The service's return value is dropped, so a caller learns nothing about the outcome from
    // this call.
    void PostEvent(const std::string& eventType, const KestromImplementation::Parameters& eventParameters)
    {
        Implementation().PostEvent(eventType, eventParameters);
    }
    // The argument list decides between the overloads: these four strings are ignored, while the
    // eleven arguments of the next one go to the service. GameKestromWebGL::SendClientInit uses
    // this one.
    void PostClientInitEvent(const std::string& /*facebookID*/, const std::string& /*tokenForbusiness*/,
                             const std::string& /*userID*/, const std::string& /*sessionID*/)
    {
    }
    // Ten strings stand side by side, so a swapped pair would still compile. The order has to
    // match KestromImplementation::PostClientInitEvent.
    void PostClientInitEvent(bool pushNotificationsEnabled, const std::string& pushToken, const std::string& facebookID,
                             const std::string& facebookIDforBusiness, const std::string& googlePlusID,
                             const std::string& googleGamerID, const std::string& corvaneID,
                             const std::string& dateOfBirth, const std::string& gender, const std::string& userID,
                             const std::string& sessionID)
    {
        Implementation().PostClientInitEvent(pushNotificationsEnabled, pushToken, facebookID, facebookIDforBusiness,
                                             googlePlusID, googleGamerID, corvaneID, dateOfBirth, gender, userID,
                                             sessionID);
    }
    void KestromStart() {}
    void KestromStop() {}

    // For debugging
    static std::string GetDbgParameter_str(const std::string& paramName, const std::function<std::string()>& getter);
    // Unlike the text version this has no case for an empty value: a getter that returns 0 gives
    // "name: 0".
    static std::string GetDbgParameter_int(const std::string& paramName, const std::function<int32_t()>& getter);
    static std::string GetPlatform() { return "unknown"; } // neither a phone nor a browser
    void PrintAllData() {}
    static void Log(const std::string&) {}

    // Empty until SetApiKey has run. The reference is to a field, so it is valid only as long as
    // the component.
    const std::string& ApiKey() const { return apikey; }
    const std::string& Environment() const { return environment; }

private:
    KestromImplementation& Implementation() const; // if none is set: one that does nothing

    // Template values
    std::string gameId = "gameId", gameName = "gameName", version = "version", endpointUrl = "endpointUrl";
    // Both defaults are equal, so the build type makes a difference only after one of the pair has
    // been given another value.
    std::string apikeyDevelopment = "apikey", apikeyProduction = "apikey";
    std::string hmacKeyDevelopment = "hmacKey", hmacKeyProduction = "hmacKey";
    int32_t maxNumberOfEventsPerPackage = 3;
    int32_t maxTransmissionInterval = 2000, maxSerializationInterval = 4000;

    std::string apikey, hmacKey = "hmacKey", environment = "environment"; // the values in use
    Ref<KestromImplementation> implementation;

    // Lists the template values and leaves out the values in use, which are worked out at run
    // time, and the service.
    REFLECT(KestromManager, gameId, gameName, version, endpointUrl, apikeyDevelopment, apikeyProduction,
            hmacKeyDevelopment, hmacKeyProduction, maxNumberOfEventsPerPackage, maxTransmissionInterval,
            maxSerializationInterval)
};
