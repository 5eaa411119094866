#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"
#include "platform/native_ads/NativeADSet.h"

#include <deque>
#include <map>
#include <string>
#include <vector>

class AssetBundle;
class AssetBundles;
class SimulatedPlatform;
enum class LoadSceneMode : int32_t;

ENUM(ePlatforms, ORBI = 0, VELA = 1, WX = 2, PORTAL = 3, ORBIAPK = 4, VELAAPK = 5)
ENUM(eProductMode, DEBUG = 0, RELEASE = 1)  // whose bundles
ENUM(eResourceFrom, LOCAL = 0, RESURL = 1) // where they are

using ConfigIntInt = std::map<std::string, std::string>; // what the game calls an ad, and the platform's unit for it

class INativeADLoadedListener
{
public:
    virtual ~INativeADLoadedListener() = default;
    virtual void OnNativeADLoaded(const std::string& inGameId) = 0;
};

class IShortcutListener
{
public:
    virtual ~IShortcutListener() = default;
    virtual void OnShortcutCheckResult(bool shouldShowShortcut) = 0; // whether to offer one on the desktop
};

// The one way to the store platform: its videos, banners and native ads, its events and commands. Replies come as
// messages: a name and a text. It outlives every scene and also hands out what they are made of.
class JSWrapper : public Component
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
    void CreateRewardVideos(); // lets the platform load the next one

    void ShowInterstitial(const std::string& inGameId);
    // Refused once the player has closed banners often enough
    void ShowBannerCall(const std::string& bannerUnit, bool isOnTop = false, Action<> onManualClosed = nullptr,
                        int32_t width = 0, int32_t customX = 0, int32_t customY = 0);
    void HideBannerCall();

    void TrackEvent(const std::string& eventName, const std::string& eventParams = "");
    void ExecuteCommand(int32_t code); // see PlatformCommand
    void OpenURL(const std::string& url);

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

    // What other stores' platforms also have, and this one doesn't
    static void InitAdsLib(ePlatforms) {}
    static void CreateBanner(const std::string& /*unit*/, bool /*isOnTop*/, int32_t /*width*/, int32_t /*x*/,
                             int32_t /*y*/)
    {
    }
    static bool IsBannerCreated(const std::string& /*unit*/) { return true; }
    static void ShowBannerAfterLoaded() {}
    static void CreateGamePortal(const std::string& /*unit*/) {}
    static bool IsGamePortalAvailable(const std::string& /*unit*/) { return false; }
    static void ShowGamePortal() {}
    static void ShowGamePortalBannerNative(const std::string& /*unit*/) {}
    static void CloseGamePortalBannerNative() {}
    static void CheckShortcutInstalledNative() {}
    static void InstallShortcutNative() {}

    // What scenes are made of. It lies beside the program, and then these answer at once, or in bundles on the web,
    // which are fetched (AssetBundles.h).
    bool UseLocalResource() const;
    const std::string& GetResUrl() const { return ProductMode == eProductMode::RELEASE ? ResUrl : EditorResUrl; }
    static std::string ActualBundleName(const std::string& bundleName) { return bundleName; }
    void DownloadManifest(Action<bool> callback); // before all others; whether it is there
    Routine DownloadFiles(const std::vector<std::string>& fileNames, Action<> onCompleted = nullptr,
                          std::function<void(int32_t, int32_t)> onProgress = nullptr); // number and count, before each
    void DownloadFile(const std::string& fileName, Action<AssetBundle*> callback); // none if it can't be had
    void DownloadOneFile(const std::string& fileName, Action<AssetBundle*> callback)
    {
        DownloadFile(fileName, std::move(callback));
    }
    std::shared_ptr<Texture> LoadAsset(const std::string& bundleName, const std::string& assetName); // may find none
    void LoadAllAssets(const std::string& bundleName);
    // Those who ask hear whether the scene can be opened before that happens, or get the question whether it is done.
    void LoadScene(const std::string& sceneName, LoadSceneMode mode, Action<bool> onCompleted = nullptr);
    void LoadSceneAsync(const std::string& sceneName, LoadSceneMode mode, Action<std::function<bool()>> callback);

    std::string Game2Native(const std::string& game) const; // the platform's unit; empty: such ads are off
    void ReceiveMessage(std::string_view name, const std::string& payload);

    // Template values
    ePlatforms Platform = ePlatforms::ORBIAPK;
    eProductMode ProductMode = eProductMode::RELEASE;
    eResourceFrom ResourceFrom = eResourceFrom::LOCAL;
    std::string ResUrl, EditorResUrl; // of the bundles' folder, with the last "/"; for each mode
    std::vector<ConfigIntInt> ConfigList; // by platform
    float rewardVideoTimeout = 20; // unscaled seconds: who has no answer by then gets no reward

private:
    const ConfigIntInt& Config() const;
    SimulatedPlatform& Sdk() const;
    AssetBundles& Bundles();
    void DownloadScene(const std::string& sceneName, Action<bool> callback);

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

    REFLECT(JSWrapper, Platform, ProductMode, ResourceFrom, ResUrl, EditorResUrl, ConfigList, rewardVideoTimeout)
};
