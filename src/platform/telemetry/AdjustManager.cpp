/*
 * Sends milestone events to the attribution service. OnCreate() starts the service only if there
 * is a token, and TrackEvent(), through which the events pass, drops them silently otherwise.
 * Callers therefore needn't check whether the service is in use.
 */
#include "platform/telemetry/AdjustManager.h"

#include "platform/AdvertisingManager.h"
#include "platform/native/NativeClass.h"
#include "platform/publisher/PublisherKeys.h"
#include "screens/TapToStartScreen.h"

#include <map>

REFLECT_FIELDS(AdjustManager)

static NativeClass Service() { return NativeClass("attribution"); }

void AdjustManager::OnCreate()
{
    SingletonComponent::OnCreate();
    const std::string& appToken = PublisherKeys::Instance()->attributionAppToken;
    // Remembered for the whole run: a token filled in later has no effect.
    isStarted = !appToken.empty();
    if (isStarted)
        Service().CallStatic("Start", appToken, std::string("production"), std::string("errors")); // logs only errors
}

void AdjustManager::OnEnable()
{
    ListenWhileEnabled(TapToStartScreen::OnLoaderRemoved, &AdjustManager::TapToStartScreen_OnLoaderRemoved);
    ListenWhileEnabled(AdvertisingManager::OnVideoAdFinish, &AdjustManager::AdvertisingManager_OnVideoAdFinish);
}

void AdjustManager::TrackMatchWin(int32_t wins)
{
    static const std::map<int32_t, const char*> MATCHES_WIN{
        {2, EventTokens::TWO_MATCHES_WON},     {5, EventTokens::FIVE_MATCHES_WON},
        {7, EventTokens::SEVEN_MATCHES_WON},   {10, EventTokens::TEN_MATCHES_WON},
        {12, EventTokens::TWELVE_MATCHES_WON}, {15, EventTokens::FIFTEEN_MATCHES_WON},
        {20, EventTokens::TWENTY_MATCHES_WON}};
    // Only an exact total matches: 5 wins send an event, 6 send none. A total that jumps from 4 to
    // 6 would miss the one for 5, so this must be called after each win.
    if (const auto milestone = MATCHES_WIN.find(wins); milestone != MATCHES_WIN.end())
        TrackEvent(milestone->second);
}

void AdjustManager::TrackEvent(const std::string& eventToken)
{
    if (isStarted)
        Service().CallStatic("TrackEvent", eventToken);
}

void AdjustManager::AdvertisingManager_OnVideoAdFinish(bool isWatched)
{
    // An advertisement that was broken off isn't counted as viewed.
    if (isWatched)
        TrackVideoAdViewed();
}
