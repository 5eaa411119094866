#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Event.h"
#include "platform/CVAdsManager.h"
#include "platform/mediation/AdWait.h"

#include <optional>
#include <string>
#include <vector>

// The one door through which the game asks for advertising.
class AdvertisingManager : public SingletonComponent<AdvertisingManager>
{
public:
    enum class AdType : int32_t
    {
        SuperSonic,
        AppLovin
    };

    // Every rewarded video ends with this, before its asker hears: true if the reward was earned.
    static inline Event<bool> OnVideoAdFinish;

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;

    // Answers exactly once, maybe within the call. The game neither pauses nor falls silent meanwhile.
    void ShowVideo(Action<bool> callback);
    bool IsRewardVideoAvailable() const;
    void ShowInterstitial(CVAdsManager::InterstitialLocation);
    void RequestInterstitial(CVAdsManager::InterstitialLocation) {}
    bool IsVideoAvailable() const { return false; }        // mediated ones
    bool IsInterstitialAvailable() const { return false; } // the same
    bool IsAdsShowing() const { return interstitialWait->IsOn() || isVideoShowing; }

    // Of one network. How often its ads were shown is counted for marketing, which hears of some milestones.
    static bool IsVideoAvailableForAd(AdType type);
    static bool IsInterstitialAvailableForAd(AdType type);
    void ShowVideoForAd(AdType type);
    void ShowInterstitialForAd(AdType type);
    static int32_t ApplovinShowCount();
    static void SetApplovinShowCount(int32_t count);
    static int32_t SupersonicShowCount();
    static void SetSupersonicShowCount(int32_t count);
    static void SendAdEvents(const std::string& eventName);

    // Which network a mediated ad is asked of first: by weights, with chance, and the choice is kept until the weights
    // change. Weights are whole numbers up to 1000; without any, the old ones hold.
    using Numbers = std::vector<int32_t>;
    void LoadAdPriorityFromServer();
    void FillUserAdPriority(std::optional<Numbers> weights);
    const std::vector<AdType>& AdPriority() const { return adPriority; }
    static std::optional<Numbers> AdPriorityList(); // stored, like the next
    static std::optional<Numbers> AdPriorityWeights();

    std::string adPriorityLink; // template value; empty: nobody has other weights

    // From the mediated ads, whichever network they come from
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
    Ref<AdWait> interstitialWait; // from the request on; once it is shown, it covers the game

    REFLECT_IN_SOURCE(AdvertisingManager)
};
