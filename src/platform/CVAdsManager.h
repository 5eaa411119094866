#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Event.h"

// Hands the game's wish for a video on to the store platform. The events and what raises them belong to mediated ads,
// which nothing in this edition sets up.
class CVAdsManager : public SingletonComponent<CVAdsManager>
{
public:
    enum class InterstitialLocation
    {
        GAMEPLAY,
        ACHIEVEMENTS,
        SETTINGS
    };

    static inline Event<bool> OnVideoTryLoad, OnVideoShow, OnVideoFinish, OnInterstitialShow;
    static inline Event<> OnInterstitialFinish;

    void ShowVideo(Action<bool> callback); // whether the reward was earned; offline a notice, and false at once
    void ShowInterstitial();
    bool IsVideoAvailable() const;
    bool IsInterstitialAvailable() const { return true; }

    // From the mediated ads' listeners
    void InternalOnVideoTryLoad(bool isLoaded) { OnVideoTryLoad(isLoaded); }
    void InternalOnVideoShow(bool isShown);
    void InternalOnVideoFinish(bool isWatched);
    void OnInternalInterstitialShow(bool isShown) { OnInterstitialShow(isShown); }
    void InternalOnInterstitialFinish() { OnInterstitialFinish(); }

private:
    bool isVideoAvailable = true; // none of them plays

    REFLECT(CVAdsManager)
};
