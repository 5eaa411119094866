#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Event.h"

#include <string>

// The publisher's ad units at a mediation service. Nothing sets that up, so there are no placements and none of its
// events arrive; what it can do is done by the store platform.
class CVMoPubManager : public Component
{
public:
    static inline Event<> OnSdkInitializedEvent;
    static CVMoPubManager* Instance() { return _instance; } // none before the game manager has started

    void OnCreate() override { _instance = this; }

    bool IsVideoAdReady() const;
    bool IsInterstitialReady() const { return true; }
    void ShowInterstitial();

    bool IsMoPubInitialized() const { return isMoPubInitialized; }
    void InitializeSdk();
    void RequestInterstitial();
    void RequestRewardedVideoAd(Action<bool> callback); // it waits until there is a placement
    void ShowRewardedVideoAd(Action<bool> callback) { videoLoadedCallback = std::move(callback); }
    void SetTargetedAdsConsent(bool /*consentWasGiven*/) {}

    bool IsBannerCached() const { return true; }
    bool IsBannerVisible() const { return false; }
    void CreateBanner() {}
    void SetBannerVisibility(bool isVisible);
    void DestroyBanner() {}

    const std::string& getInterstitialAdUnit() const { return _interstitialAdUnit; }
    const std::string& getRewardedVideoAdUnit() const { return _videoAdUnit; }
    const std::string& getBannerAdUnit() const { return _bannerAdUnit; }

private:
    static inline Ref<CVMoPubManager> _instance;

    std::string _interstitialAdUnit, _videoAdUnit, _bannerAdUnit; // template values
    bool isMoPubInitialized = false;
    Action<bool> videoLoadedCallback;

    REFLECT(CVMoPubManager, _interstitialAdUnit, _videoAdUnit, _bannerAdUnit)
};
