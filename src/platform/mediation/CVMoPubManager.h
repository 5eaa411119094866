#pragma once

#include "platform/CVAdsManager.h"
#include "platform/mediation/AdWait.h"
#include "platform/mediation/Configurator.h"
#include "platform/mediation/Interstitials.h"
#include "platform/mediation/RewardedVideos.h"

// Ads from the publisher's ad units at a mediation service. The game never sets this service up; the ads that players
// see come from the store.
class CVMoPubManager : public Component, public Cv::Ads::ConfiguratorListener, public Cv::Ads::PlacementListener
{
public:
    static inline Event<> OnSdkInitializedEvent;
    static CVMoPubManager* Instance() { return _instance; } // none before the game manager has started

    void OnCreate() override;

    // Ads from the store
    bool IsVideoAdReady() const;
    bool IsInterstitialReady() const { return true; }
    void ShowInterstitial();

    // Ads from the mediation service. A callback is called with true if the video was loaded or shown.
    void InitializeSdk();
    bool IsMoPubInitialized() const { return isMoPubInitialized; }
    void InitializeInterstitials();
    void InitializeVideoAds();
    void RequestInterstitial(CVAdsManager::InterstitialLocation);
    void RequestRewardedVideoAd(Action<bool> callback);
    void ShowRewardedVideoAd(Action<bool> callback);
    void SetTargetedAdsConsent(bool consentWasGiven) { Cv::Ads::Configurator::SetUserConsentGDPR(consentWasGiven); }

    bool IsBannerCached() const { return true; }
    bool IsBannerVisible() const { return _bannerLoaded && _bannerIsShowing; }
    void CreateBanner() {}
    void SetBannerVisibility(bool isVisible);
    void DestroyBanner();
    // Callbacks for the mediation service
    void onAdLoadedEvent(const std::string& banner, float height);
    void onAdFailedEvent(const std::string& /*error*/) { _bannerLoaded = false; }
    void onAdClickedEvent(const std::string& banner);

    const std::string& getInterstitialAdUnit() const { return _interstitialAdUnit; }
    const std::string& getRewardedVideoAdUnit() const { return _videoAdUnit; }
    const std::string& getBannerAdUnit() const { return _bannerAdUnit; }

private:
    void OnMoPubInitialized() override;
    void OnPlacementEvent(const Cv::Ads::Placement& placement, Cv::Ads::PlacementEvent event,
                          const std::string& currency, int32_t amount) override;
    void OnInterstitialEvent(Cv::Ads::PlacementEvent event);
    void OnVideoEvent(Cv::Ads::PlacementEvent event, const std::string& currency, int32_t amount);

    static inline Ref<CVMoPubManager> _instance;

    std::string _interstitialAdUnit, _videoAdUnit, _bannerAdUnit; // template values

    bool isMoPubInitialized = false;
    std::unique_ptr<Cv::Ads::InterstitialsPlacement> interstitialPlacement;
    std::unique_ptr<Cv::Ads::RewardedVideosPlacement> videoAdsPlacement;
    Ref<AdWait> videoWait; // waits until a video is loaded or shown

    std::string _createdBannerAdUnit; // empty: there is no banner
    bool _bannerLoaded = false, _bannerIsShowing = false;

    REFLECT(CVMoPubManager, _interstitialAdUnit, _videoAdUnit, _bannerAdUnit)
};
