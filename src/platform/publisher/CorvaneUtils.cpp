#include "platform/publisher/CorvaneUtils.h"

#include "core/DateTime.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "platform/JSWrapper.h"
#include "platform/SimulatedPlatform.h"
#include "platform/native/NativeClass.h"
#include "ui/GUIPopupManager.h"

int64_t CorvaneUtils::GetUnixTimeMilliseconds() { return DateTime::ToUnixMilliseconds(Clock::NowUtc()); }
int64_t CorvaneUtils::GetUnixTimeSeconds() { return GetUnixTimeMilliseconds() / 1000; }

bool CorvaneUtils::isNetworkAvailable() { return SimulatedPlatform::IsOnline(); }

void CorvaneUtils::SetGDPRConsentForThirdPartyProviders(bool isRelevant, bool targetedAds)
{
    NativeClass("cvutils").CallStatic("SetGDPRConsent", isRelevant, targetedAds);
}

bool CorvaneUtils::IsOnlineOrSaysSo()
{
    if (!isNetworkAvailable())
        GUIPopupManager::Instance()->ShowPopupOver(PopupType::NoInternet);
    return isNetworkAvailable();
}

void CorvaneUtils::ShareAll(const std::string&, const std::string&)
{
    JSWrapper::inst()->Owner()->Get<SimulatedPlatform>()->Share();
}
