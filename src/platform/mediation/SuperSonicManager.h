#pragma once

#include "core/SingletonComponent.h"
#include "platform/CVAdsManager.h"
#include "platform/mediation/AdWait.h"

// Shows ads of NxSupersonicManager with the game paused and muted. Only phones have the plug-in for these ads.
class SuperSonicManager : public SingletonComponent<SuperSonicManager>
{
public:
    static inline Event<bool> OnVideoFinish;

    void OnCreate() override;
    void OnEnable() override;

    bool IsVideoAvailable() const;
    // The callback gets whether the video was watched within 20 s. If there is no video, a notice appears.
    void ShowVideo(Action<bool> callback);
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

    Ref<AdWait> wait; // for the end of the current ad
    bool isVideoSuccessfullyInit = false, isInterstitialSuccessfullyInit = false;

    REFLECT(SuperSonicManager)
};
