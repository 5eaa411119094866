#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Event.h"
#include "platform/CVAdsManager.h"

// The one door through which the game asks for advertising.
class AdvertisingManager : public SingletonComponent<AdvertisingManager>
{
public:
    // Every rewarded video ends with this, before its asker hears: true if the reward was earned.
    static inline Event<bool> OnVideoAdFinish;

    void ShowVideo(Action<bool> callback);
    void ShowInterstitial(CVAdsManager::InterstitialLocation) {}
    bool IsVideoAvailable() const { return false; }
    bool IsInterstitialAvailable() const { return false; }
    bool IsAdsShowing() const { return false; }

private:
    REFLECT(AdvertisingManager)
};
