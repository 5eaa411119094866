#include "platform/publisher/CorvaneUtils.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "platform/JSWrapper.h"
#include "platform/SimulatedPlatform.h"
#include "platform/native/NativeClass.h"
#include "ui/GUIPopupManager.h"

constexpr int64_t ticksPerMillisecond = 10'000;
constexpr int64_t unixEpoch = 621'355'968'000'000'000; // ticks from the clock's year 1 to 1970

int64_t CorvaneUtils::GetUnixTimeMilliseconds() { return (Clock::NowUtc() - unixEpoch) / ticksPerMillisecond; }
int64_t CorvaneUtils::GetUnixTimeSeconds() { return GetUnixTimeMilliseconds() / 1000; }

bool CorvaneUtils::isNetworkAvailable() { return SimulatedPlatform::IsOnline(); }

void CorvaneUtils::SetGDPRConsentForThirdPartyProviders(bool isRelevant, bool targetedAds)
{
    NativeClass("cvutils").CallStatic("SetGDPRConsent", isRelevant, targetedAds);
}

bool CorvaneUtils::IsOnlineOrSaysSo()
{
    if (!isNetworkAvailable())
        GUIPopupManager::Instance()->ShowPopup(PopupType::NoInternet, true, nullptr, true, false);
    return isNetworkAvailable();
}

void CorvaneUtils::ShareAll(const std::string&, const std::string&)
{
    JSWrapper::inst()->Owner()->Get<SimulatedPlatform>()->Share();
}
