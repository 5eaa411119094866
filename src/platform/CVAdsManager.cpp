#include "platform/CVAdsManager.h"

#include "platform/CVMoPubManager.h"
#include "platform/CorvaneUtils.h"
#include "platform/JSWrapper.h"
#include "ui/GUIPopupManager.h"

void CVAdsManager::ShowVideo(Action<bool> callback)
{
    if (!CorvaneUtils::isNetworkAvailable())
    {
        GUIPopupManager::Instance()->ShowPopup(PopupType::NoInternet, true, nullptr, true, false);
        callback(false);
        return;
    }
    const auto asker = std::make_shared<Action<bool>>(std::move(callback));
    JSWrapper::inst()->ShowRewardVideo("rewardVideo", [asker](bool isEarned) {
        CustomDebug::Log(std::string("CVAdsManager::Callback ") + (isEarned ? "True" : "False"));
        (*asker)(isEarned);
    });
}

void CVAdsManager::ShowInterstitial() { CVMoPubManager::Instance()->ShowInterstitial(); }

bool CVAdsManager::IsVideoAvailable() const { return isVideoAvailable && CVMoPubManager::Instance()->IsVideoAdReady(); }

void CVAdsManager::InternalOnVideoShow(bool isShown)
{
    if (isShown)
        isVideoAvailable = false;
    else
        OnVideoFinish(false);
}

void CVAdsManager::InternalOnVideoFinish(bool isWatched)
{
    OnVideoFinish(isWatched);
    isVideoAvailable = true;
}
