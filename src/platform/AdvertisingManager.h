#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Event.h"
#include "platform/CVAdsManager.h"
#include "platform/mediation/AdWait.h"

#include <optional>
#include <string>
#include <vector>

// The game requests its videos and interstitials here.
class AdvertisingManager : public SingletonComponent<AdvertisingManager>
{
public:
    enum class AdType : int32_t
    {
        SuperSonic,
        AppLovin
    };

    // Raised when a request for a rewarded video is over, before its callback is called. True: the reward was earned.
    static inline Event<bool> OnVideoAdFinish;

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;

    // Shows a rewarded video. The callback is called exactly once, perhaps before this function returns; true: the
    // reward was earned. The game isn't paused or muted meanwhile.
    void ShowVideo(Action<bool> callback);
    bool IsRewardVideoAvailable() const;
    void ShowInterstitial(CVAdsManager::InterstitialLocation);
    void RequestInterstitial(CVAdsManager::InterstitialLocation) {}
    bool IsVideoAvailable() const { return false; } // for mediated videos, which the game doesn't use
    bool IsInterstitialAvailable() const { return false; } // for mediated interstitials
    bool IsAdsShowing() const { return interstitialWait->IsOn() || isVideoShowing; }

    // The ads of one network. Setting a show count to 10, 20 or 30 also sends analytics events.
    static bool IsVideoAvailableForAd(AdType type);
    static bool IsInterstitialAvailableForAd(AdType type);
    void ShowVideoForAd(AdType type);
    void ShowInterstitialForAd(AdType type);
    static int32_t ApplovinShowCount();
    static void SetApplovinShowCount(int32_t count);
    static int32_t SupersonicShowCount();
    static void SetSupersonicShowCount(int32_t count);
    static void SendAdEvents(const std::string& eventName);

    // The order of the networks for mediated ads. The first one is picked at random, by weight, and stays the same
    // until the weights change. Weights are whole numbers from 0 to 1000. Without new weights, the stored ones stay.
    using Numbers = std::vector<int32_t>;
    void LoadAdPriorityFromServer();
    void FillUserAdPriority(std::optional<Numbers> weights);
    const std::vector<AdType>& AdPriority() const { return adPriority; }
    static std::optional<Numbers> AdPriorityList(); // stored on the device, like the weights
    static std::optional<Numbers> AdPriorityWeights();

    std::string adPriorityLink; // template value: the URL of the weights

    // Reports about the mediated ads of all networks
    void OnVideoShow(bool isShown);
    void OnVideoFinish(bool isWatched);
    void OnInterstitialShow(bool isShown);
    void OnInterstitialFinish() { interstitialWait->End(true); }
    void OnSupersonicVideoShow(bool isShown) { OnVideoShow(isShown); }
    void OnSupersonicInterstitialShow(bool isShown) { OnInterstitialShow(isShown); }
    void OnAppLovinVideoShow(bool isShown) { OnVideoShow(isShown); }
    void OnAppLovinVideoFinish() { OnVideoFinish(true); }
    void OnAppLovinInterstitialShow(bool isShown) { OnInterstitialShow(isShown); }

private:
    void CustomGUI_OnDebugGUI();

    std::vector<AdType> adPriority{AdType::SuperSonic};
    bool isVideoShowing = false;
    Ref<AdWait> interstitialWait; // pauses the game for a mediated interstitial

    REFLECT_IN_SOURCE(AdvertisingManager)
};
