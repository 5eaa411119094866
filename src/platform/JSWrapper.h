#pragma once

#include "engine/Action.h"
#include "platform/OtherStores.h"
#include "platform/bundles/AssetDelivery.h"

#include <deque>
#include <map>
#include <string>
#include <vector>

class INativeADLoadedListener;
class NativeAD;
class NativeADSet;
class SimulatedPlatform;

using ConfigIntInt = std::map<std::string, std::string>; // what the game calls an ad, and the platform's unit for it

class IShortcutListener
{
public:
    virtual ~IShortcutListener() = default;
    virtual void OnShortcutCheckResult(bool shouldShowShortcut) = 0; // whether to offer one on the desktop
};

// The one way to the store platform: its videos, banners and native ads, its events and commands. Replies come as
// messages: a name and a text. It outlives every scene.
class JSWrapper : public AssetDelivery, public OtherStores
{
public:
    static JSWrapper* inst(); // makes one without any ad units if there is none
    static JSWrapper* InstanceIfExist() { return instance; } // during tear-down
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;

    // Rewarded videos. Each asker hears exactly once whether the reward was earned. One who asks while another's video
    // is on gets the next.
    void ShowRewardVideo(const std::string& rewardVideo, Action<bool> callback);
    bool IsRewardVideoAvailable(const std::string& rewardVideo);
    bool IsRewardVideoOn() const { return !mRewardVideoCallbacks.empty(); }
    void CreateRewardVideos(); // lets the platform load the next one

    void ShowInterstitial(const std::string& inGameId);
    // Refused once the player has closed banners often enough
    void ShowBannerCall(const std::string& bannerUnit, bool isOnTop = false, Action<> onManualClosed = nullptr,
                        int32_t width = 0, int32_t customX = 0, int32_t customY = 0);
    void HideBannerCall();
    void ShowNativeBannerAD(bool show); // one that the platform draws in the manner of a native ad

    void TrackEvent(const std::string& eventName, const std::string& eventParams = "");
    void ExecuteCommand(int32_t code); // see PlatformCommand
    void OpenURL(const std::string& url);
    void SayHello() {}
    static void Debug(std::string_view message); // into the log, below a line that catches the eye

    // Native ads: requested in turn, but never during a match, and filled by the platform's messages
    void CreateNativeADs(); // fresh ones for the next match
    void AskForNativeAD(const std::string& inGameID);
    void CreateNativeAD(const std::string& inGameID);
    NativeADSet* NativeADSetFromInGameID(const std::string& inGameID) const;
    NativeADSet* NativeADSetFromUnitID(const std::string& unitID) const;
    void RemoveNativeADSetByInGameID(const std::string& inGameID);
    void AddNativeADListener(INativeADLoadedListener* listener);
    void RemoveNativeADListener(INativeADLoadedListener* listener);
    void OnNativeADFinished(const std::string& inGameId);
    void ReportNativeADShowCall(const NativeAD* ad);
    void ReportNativeADClickCall(const NativeAD* ad);

    // A page of other games, and a shortcut on the desktop. This store has neither.
    void CreateGamePortals();
    void ShowGamePortal(const std::string& inGameId);
    void ShowGameportalBanner(const std::string& ingameId) { Game2Native(ingameId); }
    void CloseGameportalBanner() {}
    void AddShortcutListener(IShortcutListener* listener);
    void RemoveShortcutListener(IShortcutListener* listener);
    void CheckShortcutInstalled() {}
    void InstallShortcut() {}
    void OnShortcutChecked(int32_t retVal); // 0: it isn't installed

    std::string Game2Native(const std::string& game) const; // the platform's unit; empty: such ads are off
    void ReceiveMessage(std::string_view name, const std::string& payload);

    // Template values
    std::vector<ConfigIntInt> ConfigList; // by platform
    float rewardVideoTimeout = 20; // unscaled seconds: who has no answer by then gets no reward

private:
    const ConfigIntInt& Config() const;
    SimulatedPlatform& Sdk() const;

    void ShowNextRewardVideo();
    void AnswerRewardVideo(bool isEarned);
    Routine WaitForRewardVideo();
    void CallbannerClosedAction();
    Routine RequestNativeADs();

    // The platform's messages
    void OnRewardVideoClosed(const std::string& payload);
    void OnRewardVideoFailed(const std::string&);
    void OnBannerCreated(const std::string& payload);
    void OnBannerHide(const std::string&);
    void OnGamePortalClosed(const std::string&);
    void OnGamePortalError(const std::string&);
    void OnShortcutCheckedMessage(const std::string& payload);
    void OnNativeADLoadBegin(const std::string& unitID);
    void OnNativeADLoadEnd(const std::string& unitID);
    void OnNativeADLoadError(const std::string& unitID);

    static inline Ref<JSWrapper> instance;

    int32_t CLOSE_BANNER_ON_USERTIMES = INT32_MAX; // how often the player may still close a banner
    Action<> mOnBannerManualClosed;
    bool mIsBannerEnabled = false;
    bool mIsBannerClosedByUser = false; // it is on screen, so that its next hiding is the player's

    std::deque<Action<bool>> mRewardVideoCallbacks; // the first one's video is on
    Routine rewardVideoWait;

    Ref<NativeADSet> mDefineNativeADSetTarget;
    std::vector<Ref<NativeADSet>> mNativeADSets;
    std::vector<Ref<INativeADLoadedListener>> mNativeADListeners;
    std::deque<std::string> mPendingNativeADs;
    Routine nativeADRequests;
    std::vector<Ref<IShortcutListener>> mShortcutListeners;

    REFLECT(JSWrapper, ConfigList, rewardVideoTimeout)
};
