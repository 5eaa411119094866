#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Event.h"

// Hands the game's wish for a video on to the store platform. The events and what raises them belong to mediated ads,
// which the game never sets up.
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
    void ShowVideo(Action<bool> callback); // whether the reward was earned; offline a notice, and false at once
    // Asks first whether ads may be chosen by the player's data. Who refuses sees none.
    void ShowTargetedAdsPopup(Action<bool> callback);
    void RequestInterstitial(InterstitialLocation) {}
    void ShowInterstitial();
    bool IsVideoAvailable() const;
    bool IsInterstitialAvailable() const;

    // From the mediated ads' listeners
    void InternalOnVideoTryLoad(bool isLoaded) { OnVideoTryLoad(isLoaded); }
    void InternalOnVideoShow(bool isShown);
    void InternalOnVideoFinish(bool isWatched);
    void OnInternalInterstitialShow(bool isShown) { OnInterstitialShow(isShown); }
    void InternalOnInterstitialFinish() { OnInterstitialFinish(); }

private:
    void TargetedAdsPopup_OnAgreedClicked();
    void TargetedAdsPopup_OnRefusedClicked();

    bool isVideoAvailable = true;  // none of them plays
    Action<bool> callbackVideo;    // of who is asked first

    REFLECT_IN_SOURCE(CVAdsManager)
};

// How those listeners report
struct InterstitialEventForwarder
{
    static void OnInterstitialFinish() { CVAdsManager::Instance()->InternalOnInterstitialFinish(); }
};

struct RewardedVideoAdEventForwarder
{
    static void OnRewardedVideoAdFinish() { CVAdsManager::Instance()->InternalOnVideoFinish(true); }
    static void OnRewardedVideoAdFailed() { CVAdsManager::Instance()->InternalOnVideoFinish(false); }
};
