#pragma once

#include "core/SingletonComponent.h"
#include "platform/CVAdsManager.h"
#include "platform/mediation/AdWait.h"

// An older way to mediated advertisements, which cover a still and silent game. Its network's plug-in needs a phone, so
// on a desktop there never is one.
class SuperSonicManager : public SingletonComponent<SuperSonicManager>
{
public:
    static inline Event<bool> OnVideoFinish;

    void OnCreate() override;
    void OnEnable() override;

    bool IsVideoAvailable() const;
    void ShowVideo(Action<bool> callback); // whether it was watched; without a video a notice, and false at once
    bool IsInterstitialAvailable() const;
    void RequestInterstitial(CVAdsManager::InterstitialLocation location);
    void ShowInterstitial();

    bool IsVideoSuccessfullyInit() const { return isVideoSuccessfullyInit; }
    bool IsInterstitialSuccessfullyInit() const { return isInterstitialSuccessfullyInit; }

private:
    void OnSupersonicVideoInitialized(bool isReady) { isVideoSuccessfullyInit = isReady; }
    void OnSupersonicVideoShow(bool isShown);
    void OnSupersonicVideoFinish(bool isWatched) { wait->End(isWatched); }
    void OnSupersonicInterstitialInitialized(bool isReady) { isInterstitialSuccessfullyInit = isReady; }
    void OnSupersonicInterstitialShow(bool isShown);
    void OnSupersonicInterstitialFinish() { wait->End(true); }

    Ref<AdWait> wait; // for the end of whatever is on
    bool isVideoSuccessfullyInit = false, isInterstitialSuccessfullyInit = false;

    REFLECT(SuperSonicManager)
};
