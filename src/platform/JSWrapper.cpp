/*
 * Passes the game's requests to the SimulatedPlatform on the same object and routes the platform's
 * named messages back to handlers. Most ad requests first look up their unit in the current
 * platform's settings and go no further if it is empty. Rewarded videos go through a queue of
 * callbacks, which a reply or a timeout moves on, so a request may be answered long after it was
 * made. Banners instead share one callback and a count of closings left. Reloads and retries are
 * put off through the Scheduler.
 */
#include "platform/JSWrapper.h"

#include "core/BoolText.h"
#include "core/CustomDebug.h"
#include "core/Scheduler.h"
#include "engine/FieldAttribute.h"
#include "engine/Table.h"
#include "platform/PlatformTexts.h"
#include "platform/SimulatedPlatform.h"
#include "platform/native_ads/NativeADSet.h"
#include "session/GameManager.h"

// Ties the positions in ConfigList to the values of ePlatforms, the same relation by which
// Config() picks its entry.
static const EnumArrayAttribute byPlatform(TypeInfoOf<JSWrapper>(), {"ConfigList"},
                                           EnumInfoOf(static_cast<ePlatforms*>(nullptr)));

// The new object isn't assigned here: OnCreate stores it in instance, which is then returned.
JSWrapper* JSWrapper::inst()
{
    if (!instance)
        SceneObject::Create("JSWrapper")->Add<JSWrapper>();
    return instance;
}

// Unlike the object that inst() makes, this one gets its reflected fields, ConfigList and
// rewardVideoTimeout, from its table record.
SceneObject* JSWrapper::MakeTemplate()
{
    auto* wrapper = SceneObject::CreateTemplate("JSWrapper")->Add<JSWrapper>();
    TableReader::ReadOwnRecord(Reflected(*wrapper));
    return wrapper->Owner();
}

void JSWrapper::OnCreate()
{
    instance = this;
    // Sdk() dereferences this component without a check, so it has to exist before the first
    // request. One that is already there is kept.
    Owner()->GetOrAdd<SimulatedPlatform>();
}

// Native ads aren't requested during a match, so the end of a game is the moment to ask for new
// ones.
void JSWrapper::OnEnable() { ListenWhileEnabled(GameManager::OnGameStop, &JSWrapper::CreateNativeADs); }

void JSWrapper::OnFirstFrame()
{
    constexpr int32_t noLimit = 999999;
    // An entry of "3" allows three closings. If the entry is missing or isn't a number, the limit
    // is too high to matter; with 0 or less, no banner is shown at all.
    const auto closeTimes = Config().find("maxBannerCloseTimes");
    CLOSE_BANNER_ON_USERTIMES =
        closeTimes == Config().end() ? noLimit : PlatformTexts::Number(closeTimes->second).value_or(noLimit);

    CreateNativeADs();
    CreateRewardVideos();
    CreateGamePortals();
}

SimulatedPlatform& JSWrapper::Sdk() const { return *Owner()->Get<SimulatedPlatform>(); }

// ---- Ad units ----

const ConfigIntInt& JSWrapper::Config() const
{
    // Static because a reference to it is returned. A platform without an entry gets this empty
    // map, so each lookup in it finds nothing and the ads are off. A negative platform value
    // becomes a huge index and ends up here too.
    static const ConfigIntInt allOff;
    const auto platform = static_cast<size_t>(Platform);
    return platform < ConfigList.size() ? ConfigList[platform] : allOff;
}

// A unit that is listed with an empty id is off as well, but only a missing one is logged.
std::string JSWrapper::Game2Native(const std::string& game) const
{
    if (const auto unit = Config().find(game); unit != Config().end())
        return unit->second;
    CustomDebug::Log("ads unity for: " + game + " is not in config list!");
    return "";
}

// ---- Rewarded videos ----

void JSWrapper::ShowRewardVideo(const std::string& rewardVideo, Action<bool> callback)
{
    // Both refusals call the callback before this method returns, so a caller must be ready for an
    // answer during its own call.
    if (Game2Native(rewardVideo).empty())
    {
        callback(false);
        return;
    }
    // This also applies while another video plays: a request joins the queue only if the platform
    // has a video ready at that moment.
    if (!Sdk().IsRewardVideoReady())
    {
        CustomDebug::Log("Reward video is not ready!");
        callback(false);
        Sdk().CreateRewardVideo();
        return;
    }
    mRewardVideoCallbacks.push_back(std::move(callback));
    // A size of 1 means that nothing was playing. A second request makes it 2 and is started by
    // AnswerRewardVideo when the first one ends.
    if (mRewardVideoCallbacks.size() == 1)
        ShowNextRewardVideo();
}

void JSWrapper::ShowNextRewardVideo()
{
    rewardVideoWait.Stop();
    // The wait starts before the video, so that a reply arriving within the Sdk call can stop it.
    // In the other order, it would run on after the reply and later turn down whoever is in the
    // queue.
    rewardVideoWait = WaitForRewardVideo();
    Sdk().ShowRewardVideo();
}

static void LoadRewardVideoLater(JSWrapper* store)
{
    constexpr float reloadDelay = 10;
    Scheduler::Instance()->CallMethodWithDelay(store, {{store, &JSWrapper::CreateRewardVideos}}, reloadDelay);
}

// Ends a video that got no reply in time. With three requests in the queue, all three are told
// false. The time is unscaled, so slowing or stopping game time doesn't prolong the wait.
Routine JSWrapper::WaitForRewardVideo()
{
    co_await UnscaledSeconds(rewardVideoTimeout);
    CustomDebug::LogWarning("The platform never said how its reward video ended");
    rewardVideoWait = {}; // otherwise, a callback that requests a video would stop this routine
    // The waiting requests are dropped too, since their videos would come too late.
    for (Action<bool>& asker : std::exchange(mRewardVideoCallbacks, {}))
        asker(false);
    LoadRewardVideoLater(this);
}

// Common end of a video that was closed or failed. The next one is loaded later in either case,
// even if the queue is empty, as it is when a reply comes after the timeout.
void JSWrapper::AnswerRewardVideo(bool isEarned)
{
    LoadRewardVideoLater(this);
    if (mRewardVideoCallbacks.empty())
        return;
    rewardVideoWait.Stop();

    // The callback is removed only after the call, so that a video it requests joins the queue.
    mRewardVideoCallbacks.front()(isEarned);
    mRewardVideoCallbacks.pop_front();
    // If the callback of a lone video requested another, the queue grew from 1 to 2, so
    // ShowRewardVideo didn't start it. It is started here.
    if (!mRewardVideoCallbacks.empty())
        ShowNextRewardVideo();
}

// "1" earns the reward and "0" doesn't. A text that isn't a number is ignored and leaves the wait
// running, so without a further reply the timeout answers false.
void JSWrapper::OnRewardVideoClosed(const std::string& payload)
{
    const std::optional<int32_t> result = PlatformTexts::Number(payload);
    if (!result)
        return;
    CustomDebug::LogFormat("JSWrapper::OnRewardVideoClosed, ret: {0}, {1}",
                           {BoolText(*result > 0), BoolText(!mRewardVideoCallbacks.empty())});
    AnswerRewardVideo(*result > 0);
}

void JSWrapper::OnRewardVideoFailed(const std::string&)
{
    CustomDebug::Log("JSWrapper::OnRewardVideoFailed");
    AnswerRewardVideo(false);
}

// Tests the same two conditions as ShowRewardVideo, so a request made while this is true is
// accepted.
bool JSWrapper::IsRewardVideoAvailable(const std::string& rewardVideo)
{
    return !Game2Native(rewardVideo).empty() && Sdk().IsRewardVideoReady();
}

void JSWrapper::CreateRewardVideos()
{
    // Loading depends on the fixed name "rewardVideo", whatever name is later given to
    // ShowRewardVideo.
    if (Game2Native("rewardVideo").empty())
        CustomDebug::Log("Reward unit is not configured!");
    else
        Sdk().CreateRewardVideo();
}

// ---- Interstitials and banners ----

void JSWrapper::ShowInterstitial(const std::string& inGameId)
{
    // The unit only decides whether interstitials are on; its id isn't passed to the platform.
    if (!Game2Native(inGameId).empty())
        Sdk().ShowInterstitial();
}

void JSWrapper::ShowBannerCall(const std::string& bannerUnit, bool, Action<> onManualClosed, int32_t width,
                               int32_t customX, int32_t customY)
{
    CustomDebug::LogFormat("ShowBannerCall: {0}, {1}, {2}",
                           {std::to_string(width), std::to_string(customX), std::to_string(customY)});
    if (CLOSE_BANNER_ON_USERTIMES <= 0)
    {
        CustomDebug::Log("Reach max close time, will not show");
        return;
    }
    // Replaces the callback of an earlier banner, even if the lookup below finds that banners are
    // off.
    mOnBannerManualClosed = std::move(onManualClosed);
    if (Game2Native(bannerUnit).empty())
        return;
    mIsBannerEnabled = true;
    Sdk().ShowBanner(true);
}

void JSWrapper::HideBannerCall()
{
    CustomDebug::Log("==>HideBannerCall");
    // Cleared before the platform hides the banner, so that an OnBannerHide message for it isn't
    // counted as a closing by the player.
    mIsBannerEnabled = mIsBannerClosedByUser = false;
    Sdk().ShowBanner(false);
}

void JSWrapper::ShowNativeBannerAD(bool show) { Sdk().ShowNativeBannerAD(show); }

// A positive number means that the banner is there, and from then on its disappearance counts as
// the player's doing. Zero or less means failure: the closed callback then runs after 10 seconds,
// without using up one of the allowed closings. Other texts are ignored.
void JSWrapper::OnBannerCreated(const std::string& payload)
{
    constexpr float failureDelay = 10;
    const std::optional<int32_t> result = PlatformTexts::Number(payload);
    if (!result)
        return;
    if (*result > 0)
        mIsBannerClosedByUser = true;
    else
        Scheduler::Instance()->CallMethodWithDelay(this, {{this, &JSWrapper::CallbannerClosedAction}}, failureDelay);
}

void JSWrapper::OnBannerHide(const std::string&)
{
    constexpr float closeDelay = 30;
    CustomDebug::Log("OnBannerHide " + BoolText(mIsBannerClosedByUser));
    if (!mIsBannerClosedByUser)
        return;
    // With one closing left, this makes it 0, and ShowBannerCall refuses from then on. The
    // callback still runs, 30 seconds later.
    CLOSE_BANNER_ON_USERTIMES--;
    Scheduler::Instance()->CallMethodWithDelay(this, {{this, &JSWrapper::CallbannerClosedAction}}, closeDelay);
}

// Runs after a delay and calls whichever callback is stored by then, which may belong to a newer
// banner.
void JSWrapper::CallbannerClosedAction()
{
    CustomDebug::Log("CallbannerClosedAction");
    mOnBannerManualClosed();
}

// ---- Other games, and a shortcut to this one ----

constexpr std::string_view noPortal = "Game portal unit is not configured!";

void JSWrapper::CreateGamePortals()
{
    if (Game2Native("gamePortal").empty())
        CustomDebug::Log(noPortal);
}

void JSWrapper::ShowGamePortal(const std::string& inGameId)
{
    CustomDebug::Log(Game2Native(inGameId).empty() ? noPortal : "Game portal is not ready!");
}

void JSWrapper::OnGamePortalClosed(const std::string&)
{
    constexpr float reloadDelay = 10;
    CustomDebug::Log("JSWrapper::OnGamePortalClosed");
    // Closing checks the portal again after 10 seconds, an error after 15.
    Scheduler::Instance()->CallMethodWithDelay(this, {{this, &JSWrapper::CreateGamePortals}}, reloadDelay);
}

void JSWrapper::OnGamePortalError(const std::string&)
{
    constexpr float retryDelay = 15;
    CustomDebug::Log("JSWrapper::OnGamePortalError");
    Scheduler::Instance()->CallMethodWithDelay(this, {{this, &JSWrapper::CreateGamePortals}}, retryDelay);
}

void JSWrapper::OnShortcutChecked(int32_t retVal)
{
    // Goes through a copy, because a listener may add or remove listeners while it is called,
    // which would invalidate the loop's iterators. Empty references are skipped.
    for (IShortcutListener* listener : std::vector(mShortcutListeners))
        if (listener)
            listener->OnShortcutCheckResult(retVal == 0);
}

void JSWrapper::OnShortcutCheckedMessage(const std::string& payload)
{
    if (const std::optional<int32_t> result = PlatformTexts::Number(payload))
        OnShortcutChecked(*result);
}

// ---- Listeners ----

template <class Listener>
static void AddOnce(std::vector<Ref<Listener>>& listeners, Listener* listener)
{
    // A listener that was added twice would be told everything twice.
    if (std::find(listeners.begin(), listeners.end(), listener) == listeners.end())
        listeners.push_back(listener);
}

void JSWrapper::AddNativeADListener(INativeADLoadedListener* listener) { AddOnce(mNativeADListeners, listener); }
void JSWrapper::RemoveNativeADListener(INativeADLoadedListener* listener) { std::erase(mNativeADListeners, listener); }

void JSWrapper::AddShortcutListener(IShortcutListener* listener) { AddOnce(mShortcutListeners, listener); }
void JSWrapper::RemoveShortcutListener(IShortcutListener* listener) { std::erase(mShortcutListeners, listener); }

// ---- Events and commands ----

void JSWrapper::TrackEvent(const std::string& eventName, const std::string& eventParams)
{
    CustomDebug::Log("#JSWrapper::TrackEvent: " + eventName);
    Sdk().TrackEvent(eventName, eventParams);
}

void JSWrapper::ExecuteCommand(int32_t code)
{
    CustomDebug::Log("Command: " + std::to_string(code));
    Sdk().ExecuteCmd(static_cast<PlatformCommand>(code));
}

void JSWrapper::OpenURL(const std::string& url)
{
    CustomDebug::Log("#JSWrapper::OpenURL: " + url);
    Sdk().OpenURL(url);
}

void JSWrapper::Debug(std::string_view message)
{
    constexpr size_t lineLength = 61;
    CustomDebug::Log(std::string(lineLength, '='));
    CustomDebug::Log(message);
}

// ---- The platform's messages ----

void JSWrapper::ReceiveMessage(std::string_view name, const std::string& payload)
{
    static const std::map<std::string_view, void (JSWrapper::*)(const std::string&)> messages{
        {"OnRewardVideoClosed", &JSWrapper::OnRewardVideoClosed},
        {"OnRewardVideoFailed", &JSWrapper::OnRewardVideoFailed},
        {"OnBannerCreated", &JSWrapper::OnBannerCreated},
        {"OnBannerHide", &JSWrapper::OnBannerHide},
        {"OnGamePortalClosed", &JSWrapper::OnGamePortalClosed},
        {"OnGamePortalError", &JSWrapper::OnGamePortalError},
        {"OnShortcutChecked", &JSWrapper::OnShortcutCheckedMessage},
        {"OnNativeADLoadBegin", &JSWrapper::OnNativeADLoadBegin},
        {"OnNativeADLoadEnd", &JSWrapper::OnNativeADLoadEnd},
        {"OnNativeADLoadError", &JSWrapper::OnNativeADLoadError}};

    // Names outside the table matter only if they describe a native ad and OnNativeADLoadBegin has
    // found a set for them. Any others are dropped silently.
    if (const auto message = messages.find(name); message != messages.end())
        (this->*message->second)(payload);
    else if (mDefineNativeADSetTarget && name.starts_with("OnDefineNativeAD"))
        mDefineNativeADSetTarget->Define(name, payload);
}
