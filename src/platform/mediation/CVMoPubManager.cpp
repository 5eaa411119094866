/*
 * Serves ads along two paths: store ads go straight to JSWrapper, while the mediation service's
 * ads use placements that are created, loaded and shown here and report back through
 * OnPlacementEvent(). A video request leaves its callback with the AdWait component, and an event,
 * an immediate failure or the time limit there ends the wait. InitializeInterstitials() and
 * InitializeVideoAds() have to run before requests: without a placement, an interstitial request
 * does nothing and a video request reports false. For banners, the class keeps the created unit's
 * name and two flags.
 */
#include "platform/mediation/CVMoPubManager.h"

#include "core/BoolText.h"
#include "platform/JSWrapper.h"
#include "platform/mediation/Reflection.h"
#include "platform/plugins/NxSupersonicManager.h"
#include "platform/publisher/CorvaneUtils.h"
#include "platform/telemetry/GameKestrom.h"

using Cv::Ads::Configurator, Cv::Ads::Interstitials, Cv::Ads::PlacementEvent, Cv::Ads::Reflection,
    Cv::Ads::RewardedVideos;

void CVMoPubManager::OnCreate()
{
    _instance = this;
    videoWait = Owner()->GetOrAdd<AdWait>();
}

bool CVMoPubManager::IsVideoAdReady() const { return JSWrapper::inst()->IsRewardVideoAvailable("rewardVideo"); }
void CVMoPubManager::ShowInterstitial() { JSWrapper::inst()->ShowInterstitial("interstitial"); }

// ---- Set-up ----

void CVMoPubManager::InitializeSdk()
{
    Configurator::SetLoggingEnabled(true);
    Configurator::SetUserId("");
    // The listeners are set before the set-up starts, so that an event arriving during it already
    // finds them.
    Configurator::SetListener(this);
    Interstitials::SetListener(this);
    RewardedVideos::SetListener(this);
    isMoPubInitialized = Configurator::SetupMoPub(_interstitialAdUnit);
    if (isMoPubInitialized)
        OnSdkInitializedEvent();
    else
        CustomDebug::LogError("Couldn't setup Mopub correctly");
}

void CVMoPubManager::OnMoPubInitialized()
{
    OnSdkInitializedEvent();
    // This loads something only if InitializeInterstitials() has created the placement by now.
    RequestInterstitial(CVAdsManager::InterstitialLocation::GAMEPLAY);
}

void CVMoPubManager::InitializeInterstitials()
{
    interstitialPlacement = Interstitials::CreateMoPubPlacement(_interstitialAdUnit);
    NxSupersonicManager::InterstitialDidLoad(true);
}

void CVMoPubManager::InitializeVideoAds() { videoAdsPlacement = RewardedVideos::CreteMoPubPlacement(_videoAdUnit); }

// ---- Loading and showing ads ----

static bool IsOnline()
{
    const bool isOnline = CorvaneUtils::isNetworkAvailable();
    if (!isOnline)
        CustomDebug::LogError("Can't request an interstitial because there is no network connectivity");
    return isOnline;
}

void CVMoPubManager::RequestInterstitial(CVAdsManager::InterstitialLocation)
{
    // Repeated requests do no harm, since the placement's Preload() refuses while an ad is loading
    // or ready.
    if (IsOnline() && interstitialPlacement)
        interstitialPlacement->Preload();
}

void CVMoPubManager::RequestRewardedVideoAd(Action<bool> callback)
{
    // The wait begins before loading does, so that the callback is in place when a result arrives.
    // If an earlier video request is still waiting, its callback gets false here. GoesOn means
    // that the game is neither paused nor muted.
    videoWait->Begin(AdWait::Game::GoesOn, std::move(callback));
    // A failure to start, or a video that is ready at once, is answered immediately. Otherwise the
    // wait stays open until a Loaded or Failed event, or until its time runs out.
    if (!IsOnline() || !videoAdsPlacement || !videoAdsPlacement->Preload())
        videoWait->End(false);
    else if (videoAdsPlacement->IsReady())
        videoWait->End(true);
}

void CVMoPubManager::ShowRewardedVideoAd(Action<bool> callback)
{
    videoWait->Begin(AdWait::Game::GoesOn, std::move(callback));
    // If Show() succeeds, nothing is reported yet: the Shown or FailedToPlay event ends the wait.
    if (!videoAdsPlacement || !videoAdsPlacement->IsReady() || !videoAdsPlacement->Show())
        videoWait->End(false);
}

// ---- Events from the mediation service ----

static void Track(const KestromIds::AdType& type, const KestromIds::AdPhase& phase)
{
    GameKestrom::Instance()->TrackAdvertising(type, phase);
}

void CVMoPubManager::OnPlacementEvent(const Cv::Ads::Placement& placement, PlacementEvent event,
                                      const std::string& currency, int32_t amount)
{
    // Both placements report to this one listener and are told apart by address. Whatever isn't
    // the interstitial placement is treated as the video.
    if (&placement == interstitialPlacement.get())
        OnInterstitialEvent(event);
    else
        OnVideoEvent(event, currency, amount);
}

void CVMoPubManager::OnInterstitialEvent(PlacementEvent event)
{
    // Events without a branch below, such as Failed and Expired, are just logged.
    CustomDebug::Log("Interstitial: " + std::string(EnumName(event)));
    if (event == PlacementEvent::Loaded)
        Track(KestromIds::AdType::INTERTITIAL, KestromIds::AdPhase::LOAD);
    else if (event == PlacementEvent::Clicked)
        Track(KestromIds::AdType::INTERTITIAL, KestromIds::AdPhase::CLICKED);
    else if (event == PlacementEvent::Closed)
        InterstitialEventForwarder::OnInterstitialFinish();
}

void CVMoPubManager::OnVideoEvent(PlacementEvent event, const std::string& currency, int32_t amount)
{
    switch (event)
    {
    case PlacementEvent::Loaded:
        videoWait->End(true);
        CustomDebug::Log("Rewarded video loaded.");
        break;
    case PlacementEvent::Failed:
        videoWait->End(false);
        CustomDebug::Log("Rewarded video failed to load.");
        break;
    case PlacementEvent::Shown: // this already earns the reward
        // The reward is announced before the wait ends, so it comes ahead of the requester's
        // callback.
        RewardedVideoAdEventForwarder::OnRewardedVideoAdFinish();
        CustomDebug::Log("Rewarded video shown.");
        videoWait->End(true);
        break;
    case PlacementEvent::FailedToPlay:
        RewardedVideoAdEventForwarder::OnRewardedVideoAdFailed();
        CustomDebug::Log("Rewarded video failed to show.");
        videoWait->End(false);
        break;
    case PlacementEvent::Closed: CustomDebug::Log("Rewarded video dismissed."); break;
    // The amount and currency are only logged, as the reward was already announced at Shown.
    case PlacementEvent::Rewarded:
        CustomDebug::LogFormat("Rewarded video rewarded {0} {1}.", {std::to_string(amount), currency});
        break;
    default: break;
    }
}

// ---- Banners ----

void CVMoPubManager::SetBannerVisibility(bool isVisible)
{
    CustomDebug::Log("====>SetBannerVisibility " + BoolText(isVisible));
    // Only the flag changes. IsBannerVisible() also requires a loaded banner.
    _bannerIsShowing = isVisible;
}

void CVMoPubManager::DestroyBanner()
{
    if (_createdBannerAdUnit.empty())
        return;
    // The name is cleared as it is passed on, so a second call returns early and the service isn't
    // asked twice to destroy one banner.
    Reflection::Invoke(Configurator::mediation, "DestroyBanner", std::exchange(_createdBannerAdUnit, ""));
    _bannerLoaded = _bannerIsShowing = false;
}

void CVMoPubManager::onAdLoadedEvent(const std::string& banner, float)
{
    Track(KestromIds::AdType::BANNER, KestromIds::AdPhase::LOAD);
    // DestroyBanner() needs this name, and does nothing until it is set.
    _createdBannerAdUnit = banner;
    _bannerLoaded = true;
}

void CVMoPubManager::onAdClickedEvent(const std::string&)
{
    Track(KestromIds::AdType::BANNER, KestromIds::AdPhase::CLICKED);
}
