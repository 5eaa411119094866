/*
 * Keeps the start time of the session and fetches the player's advertising id. Events from
 * advertisements and the sign-in set or clear blockSessionEnd, and OnApplicationPause() reads it
 * to decide whether a return to the game begins a new session. FetchData() runs separately as a
 * routine and waits a limited time for each service.
 */
#include "platform/telemetry/GameKestrom.h"

#include "engine/Clock.h"
#include "engine/PreferencesStore.h"
#include "online/GameCenterManager.h"
#include "platform/CVAdsManager.h"
#include "platform/publisher/CorvaneUtils.h"

void GameKestrom::OnCreate()
{
    // Set before the start, so that code called from KestromStart() can already use Instance().
    instance = this;
    KestromStart();
}

void GameKestrom::OnEnable()
{
    ListenWhileEnabled(GameCenterManager::OnWillAuthenticate, &GameKestrom::BlockSessionEnd);
    ListenWhileEnabled(GameCenterManager::OnAuthentication, &GameKestrom::OnEnded);
    ListenWhileEnabled(CVAdsManager::OnInterstitialShow, &GameKestrom::OnAdShown);
    ListenWhileEnabled(CVAdsManager::OnInterstitialFinish, &GameKestrom::UnblockSessionEnd);
    ListenWhileEnabled(CVAdsManager::OnVideoShow, &GameKestrom::OnAdShown);
    // This event passes a bool, which OnEnded() ignores: the block ends whether or not the video
    // was watched to its end.
    ListenWhileEnabled(CVAdsManager::OnVideoFinish, &GameKestrom::OnEnded);
}

void GameKestrom::OnAdShown(bool isShown)
{
    // An advertisement that failed to show doesn't cover the game, so it must not block anything.
    if (isShown)
        BlockSessionEnd();
}

void GameKestrom::OnFirstFrame() { sessionBeginDate = Clock::NowLocal(); }

void GameKestrom::OnApplicationPause(bool isPaused)
{
    if (!isPaused)
        PreferencesStore::DeleteKey("session_end_key"); // written by older versions
    // After an ordinary pause the session starts afresh. If the player comes back while the block
    // is set, for example from a video, the old start time stays.
    if (!isPaused && !blockSessionEnd)
        sessionBeginDate = Clock::NowLocal();
}

// ---- The player's id ----

Routine GameKestrom::Await(std::string what, float interval, std::function<bool()> isThere)
{
    // The condition is tested before each wait, so nothing is delayed if it already holds. Four
    // attempts at 0.25 seconds give up after about 1 second, at 0.5 after about 2. Giving up isn't
    // reported, so the caller has to check the result itself.
    constexpr int32_t mostAttempts = 4;
    for (int32_t attempt = 1; attempt <= mostAttempts && !isThere(); attempt++)
    {
        Log("Waiting for " + what + " nº" + std::to_string(attempt));
        co_await Seconds(interval);
    }
}

Routine GameKestrom::FetchData()
{
    Log("Starting to get AdvertisingID");
    co_await Await("AdvertisingID", 0.25f, &CorvaneUtils::IsAdvertisingIdInitialized);
    // Read even if the wait ran out; the id may then be empty.
    user_id = CorvaneUtils::GetAdvertisingId();
    Log(user_id.empty() ? "Got no AdvertisingID" : "Got AdvertisingID"); // the id itself stays private
    co_await Await("google auth", 0.5f, [] { return GameCenterManager::Instance()->isAuthenticated(); });
    Log("Tried google auth");
}

void GameKestrom::Log(const std::string& text) { CustomDebug::Log("### GameKestrom - " + text); }

std::string GameKestrom::CleanForJSON(const std::string& text)
{
    std::string clean;
    for (const char letter : text)
        switch (letter)
        {
        case '\b': clean += "\\b"; break;
        case '\t': clean += "\\t"; break;
        case '\n': clean += "\\n"; break;
        case '\f': clean += "\\f"; break;
        case '\r': clean += "\\r"; break;
        case '"':
        case '\\':
        case '/': clean += std::string{'\\', letter}; break;
        default:
            if (letter >= 0 && letter < ' ')
                clean += std::string("\\u00") + (letter < 16 ? '0' : '1') + "0123456789ABCDEF"[letter % 16];
            else
                clean += letter;
        }
    return clean;
}
