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

using ConfigIntInt = std::map<std::string, std::string>; // one platform's settings, mostly ids of its ad units

class IShortcutListener
{
public:
    virtual ~IShortcutListener() = default;
    virtual void OnShortcutCheckResult(bool shouldShowShortcut) = 0; // true: offer a desktop shortcut
};

// The game's connection to the store platform, for example for ads. The platform replies with messages, each of which
// has a name and a text. This object exists until the game ends.
class JSWrapper : public AssetDelivery, public OtherStores
{
public:
    static JSWrapper* inst(); // creates one without ad units if there is none
    static JSWrapper* InstanceIfExist() { return instance; }
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;

    // Rewarded videos. The callback gets whether the reward was earned. While another video plays, the new one waits.
    void ShowRewardVideo(const std::string& rewardVideo, Action<bool> callback);
    bool IsRewardVideoAvailable(const std::string& rewardVideo);
    bool IsRewardVideoOn() const { return !mRewardVideoCallbacks.empty(); }
    void CreateRewardVideos(); // lets the platform load the next one

    void ShowInterstitial(const std::string& inGameId);
    // Shows nothing once the player has closed banners often enough.
    void ShowBannerCall(const std::string& bannerUnit, bool isOnTop = false, Action<> onManualClosed = nullptr,
                        int32_t width = 0, int32_t customX = 0, int32_t customY = 0);
    void HideBannerCall();
    void ShowNativeBannerAD(bool show);

    void TrackEvent(const std::string& eventName, const std::string& eventParams = "");
    void ExecuteCommand(int32_t code); // see PlatformCommand
    void OpenURL(const std::string& url);
    void SayHello() {}
    static void Debug(std::string_view message); // logs the message below a line of '='

    // Ads that the game draws itself. They are requested one after the other, but never during a match.
    void CreateNativeADs(); // requests new ones for the next match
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
    void OnShortcutChecked(int32_t retVal); // 0: there is no shortcut yet

    // The ad unit for a type of ad, such as "banner". Empty: such ads are off.
    std::string Game2Native(const std::string& game) const;
    void ReceiveMessage(std::string_view name, const std::string& payload);

    // Template values
    std::vector<ConfigIntInt> ConfigList; // one for each platform, in the order of ePlatforms
    float rewardVideoTimeout = 20; // unscaled seconds; without a reply by then, there is no reward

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

    int32_t CLOSE_BANNER_ON_USERTIMES = INT32_MAX; // after the player closes this many more banners, none is shown
    Action<> mOnBannerManualClosed;
    bool mIsBannerEnabled = false;
    bool mIsBannerClosedByUser = false; // if the banner disappears now, the player has closed it

    std::deque<Action<bool>> mRewardVideoCallbacks; // the first one belongs to the video that plays now
    Routine rewardVideoWait;

    Ref<NativeADSet> mDefineNativeADSetTarget;
    std::vector<Ref<NativeADSet>> mNativeADSets;
    std::vector<Ref<INativeADLoadedListener>> mNativeADListeners;
    std::deque<std::string> mPendingNativeADs;
    Routine nativeADRequests;
    std::vector<Ref<IShortcutListener>> mShortcutListeners;

    REFLECT(JSWrapper, ConfigList, rewardVideoTimeout)
};
