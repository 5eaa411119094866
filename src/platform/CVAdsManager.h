#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Event.h"

// Passes requests for ads to the store platform. The events are for ads from a mediation service, which isn't used.
class CVAdsManager : public SingletonComponent<CVAdsManager>
{
public:
    enum class InterstitialLocation
    {
        GAMEPLAY,
        ACHIEVEMENTS,
        SETTINGS
    };
    enum class BannerLocation
    {
        GAMEPLAY
    };

    static inline Event<bool> OnVideoTryLoad, OnVideoShow, OnVideoFinish, OnInterstitialShow;
    static inline Event<> OnInterstitialFinish;

    void Initialize() {}
    // The callback gets whether the reward was earned. Offline, a notice appears and the callback gets false at once.
    void ShowVideo(Action<bool> callback);
    // First asks the player whether ads may be personalised, and then shows a video. If he refuses, there is none.
    void ShowTargetedAdsPopup(Action<bool> callback);
    void RequestInterstitial(InterstitialLocation) {}
    void ShowInterstitial();
    bool IsVideoAvailable() const;
    bool IsInterstitialAvailable() const;

    // For ads from a mediation service
    void InternalOnVideoTryLoad(bool isLoaded) { OnVideoTryLoad(isLoaded); }
    void InternalOnVideoShow(bool isShown);
    void InternalOnVideoFinish(bool isWatched);
    void OnInternalInterstitialShow(bool isShown) { OnInterstitialShow(isShown); }
    void InternalOnInterstitialFinish() { OnInterstitialFinish(); }

private:
    void TargetedAdsPopup_OnAgreedClicked();
    void TargetedAdsPopup_OnRefusedClicked();

    bool isVideoAvailable = true; // false while a mediation service's video plays
    Action<bool> callbackVideo; // of ShowTargetedAdsPopup(), while its popup is open

    REFLECT_IN_SOURCE(CVAdsManager)
};

// CVMoPubManager reports its ads through these classes.
struct InterstitialEventForwarder
{
    static void OnInterstitialFinish() { CVAdsManager::Instance()->InternalOnInterstitialFinish(); }
};

struct RewardedVideoAdEventForwarder
{
    static void OnRewardedVideoAdFinish() { CVAdsManager::Instance()->InternalOnVideoFinish(true); }
    static void OnRewardedVideoAdFailed() { CVAdsManager::Instance()->InternalOnVideoFinish(false); }
};
