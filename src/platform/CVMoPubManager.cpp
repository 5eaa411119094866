#include "platform/CVMoPubManager.h"

#include "core/CustomDebug.h"
#include "platform/CorvaneUtils.h"
#include "platform/JSWrapper.h"

bool CVMoPubManager::IsVideoAdReady() const { return JSWrapper::inst()->IsRewardVideoAvailable("rewardVideo"); }
void CVMoPubManager::ShowInterstitial() { JSWrapper::inst()->ShowInterstitial("interstitial"); }

void CVMoPubManager::InitializeSdk() { CustomDebug::LogError("Couldn't setup Mopub correctly"); }

static void CheckNetwork()
{
    if (!CorvaneUtils::isNetworkAvailable())
        CustomDebug::LogError("Can't request an interstitial because there is no network connectivity");
}

void CVMoPubManager::RequestInterstitial() { CheckNetwork(); }

void CVMoPubManager::RequestRewardedVideoAd(Action<bool> callback)
{
    videoLoadedCallback = std::move(callback);
    CheckNetwork();
}

void CVMoPubManager::SetBannerVisibility(bool isVisible)
{
    CustomDebug::Log(std::string("====>SetBannerVisibility ") + (isVisible ? "True" : "False"));
}
