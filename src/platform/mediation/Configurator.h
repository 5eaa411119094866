#pragma once

#include "engine/Ref.h"

#include <optional>
#include <string>

namespace Cv::Ads
{
class ConfiguratorListener
{
public:
    virtual ~ConfiguratorListener() = default;
    virtual void OnMoPubInitialized() = 0;
};

// Sets up the mediation service, and passes the player's ID and consent to the advertising services.
class Configurator
{
public:
    static const std::string mediation, nativeNetwork; // names of the services' native classes

    static void SetListener(ConfiguratorListener* listener) { Listener = listener; }
    static bool SetupMoPub(const std::string& adUnitId); // false: the service couldn't be called
    static bool HasCalledMopubInit();

    static bool IsLoggingEnabled();
    static void SetLoggingEnabled(bool value);
    static const std::string& GetUserId() { return userId; }
    static void SetUserId(const std::string& value);
    static void SetUserConsentGDPR(bool consentGiven);

private:
    static void SetupMopubConsent(bool consentGiven);
    static void OnMoPubInitialized();

    static inline Ref<ConfiguratorListener> Listener;
    static inline std::string userId;
    static inline bool gdprConsent = false;
    static inline std::optional<bool> delayedConsent; // kept until the mediation service is initialized
};
} // namespace Cv::Ads
