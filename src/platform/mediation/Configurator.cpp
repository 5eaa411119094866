/*
 * Starts the mediation service and passes logging, user ID and consent on to the advertising
 * services, largely by calling their native classes by name. Consent for the mediation service can
 * come before that service is initialized: it is then kept in delayedConsent, and
 * OnMoPubInitialized() delivers it. SetupMoPub() also reads the consent for its AdMob setting, so
 * an answer has to come before that call to count there.
 */
#include "platform/mediation/Configurator.h"

#include "platform/mediation/Reflection.h"
#include "platform/mediation/SoomlaHelper.h"
#include "platform/mediation/TapjoyHelper.h"

#include <utility>

namespace Cv::Ads
{
const std::string Configurator::mediation = "MoPub", Configurator::nativeNetwork = "NativeNetwork";

// ---- Set-up ----

bool Configurator::HasCalledMopubInit()
{
    return Reflection::GetStaticPropertyValue<bool>(mediation, "IsSdkInitialized");
}

static std::vector<std::string> SupportedNetworks()
{
    std::vector<std::string> networks{"AdMob", "AppLovin", "Chartboost", "Facebook", "InMobi", "Tapjoy", "Vungle"};
    std::erase_if(networks, [](const std::string& network) {
        // The native class is asked about each network. Those it doesn't support are logged and
        // dropped, so they aren't passed to the set-up.
        const bool isSupported = NativeClass(Configurator::mediation).CallStatic<bool>("IsNetworkSupported", network);
        if (!isSupported)
            Debug::LogError("MoPub SDK does not support initialization of Ad Network " + network);
        return !isSupported;
    });
    return networks;
}

bool Configurator::SetupMoPub(const std::string& adUnitId)
{
    Debug::Log("Configurator SetupMoPub " + adUnitId);
    // Once the service is initialized, another call adds no second set of handlers.
    if (!HasCalledMopubInit())
    {
        using Callback = NxAndroidJavaCallback;
        const std::string own = "Configurator";
        Reflection::AddEventHandler(mediation, "OnSdkInitialized", own, Callback::ProxyCallback(&OnMoPubInitialized));
        Reflection::AddEventHandler(TapjoyHelper::service, "OnConnected", own,
                                    Callback::ProxyCallback(&TapjoyHelper::Connected));
    }

    // "npa=1" requests ads that aren't personalised.
    const std::string adMobSettings = std::string("npa=") + (gdprConsent ? "0" : "1");
    // Consent starts as false, so until the player has agreed the setting is "npa=1".
    if (Reflection::Invoke(mediation, "InitializeSdk", adUnitId, SupportedNetworks(), adMobSettings))
        return true;
    Debug::LogError("Error! Failed to initialized MoPubs SDK with extra parameters. Falling back to init with just "
                    "adUnitId.");
    return Reflection::Invoke(mediation, "InitializeSdk", adUnitId);
}

void Configurator::OnMoPubInitialized()
{
    // Empty means that no answer is waiting, which differs from a refusal. Consent goes out before
    // the listener is told, because the listener may request ads at once.
    if (const std::optional<bool> consent = std::exchange(delayedConsent, std::nullopt))
        SetupMopubConsent(*consent);
    if (Listener)
        Listener->OnMoPubInitialized();
}

// ---- Settings ----

bool Configurator::IsLoggingEnabled() { return Debug::IsEnabled; }

void Configurator::SetLoggingEnabled(bool value)
{
    // exchange() returns the old value, so Tapjoy is told only about a real change.
    if (std::exchange(Debug::IsEnabled, value) != value)
        TapjoyHelper::InvokeWhenConnected([value] { Reflection::Invoke(TapjoyHelper::service, "SetDebug", value); });
}

void Configurator::SetUserId(const std::string& value)
{
    if (std::exchange(userId, value) == value)
        return;
    TapjoyHelper::InvokeWhenConnected([value] { Reflection::Invoke(TapjoyHelper::service, "SetUserId", value); });
    SoomlaHelper::SetUserId(value);
}

void Configurator::SetUserConsentGDPR(bool consentGiven)
{
    constexpr bool isRelevant = true;
    // Kept for SetupMoPub() as well, which may run later.
    gdprConsent = consentGiven;
    SetupMopubConsent(consentGiven);
    Reflection::Invoke(TapjoyHelper::service, "SetUserConsent", std::string(consentGiven ? "1" : "0"));
    SoomlaHelper::SetGDPRStatus(consentGiven);
    Reflection::Invoke(nativeNetwork, "SetConsent", isRelevant, consentGiven);
}

void Configurator::SetupMopubConsent(bool consentGiven)
{
    // Before initialization only the latest answer is kept: agreeing and then refusing leads to a
    // single "RevokeConsent" call.
    if (HasCalledMopubInit())
        Reflection::Invoke(mediation, consentGiven ? "GrantConsent" : "RevokeConsent");
    else
        delayedConsent = consentGiven;
}
} // namespace Cv::Ads
