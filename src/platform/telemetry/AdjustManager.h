#pragma once

#include "core/SingletonComponent.h"

#include <string>

// Reports the player's milestones to an attribution service, if the game has a token for it.
class AdjustManager : public SingletonComponent<AdjustManager>
{
public:
    struct EventTokens
    {
        static constexpr const char *GAME_LOGIN = "p3vna8", *VIDEO_AD_VIEWED = "u8bnt5", *TWO_MATCHES_WON = "f4ntw2",
                                    *FIVE_MATCHES_WON = "y7qzm3", *SEVEN_MATCHES_WON = "e2vhk6",
                                    *TEN_MATCHES_WON = "t9cub5", *TWELVE_MATCHES_WON = "a8mwd1",
                                    *FIFTEEN_MATCHES_WON = "g3prx7", *TWENTY_MATCHES_WON = "n5kej9";
    };

    void OnCreate() override;
    void OnEnable() override;

    void TrackMatchWin(int32_t wins); // wins: the player's total; only some totals are reported
    void TrackVideoAdViewed() { TrackEvent(EventTokens::VIDEO_AD_VIEWED); }
    void TrackEvent(const std::string& eventToken);

private:
    void TapToStartScreen_OnLoaderRemoved() { TrackEvent(EventTokens::GAME_LOGIN); }
    void AdvertisingManager_OnVideoAdFinish(bool isWatched);

    bool isStarted = false;

    REFLECT_IN_SOURCE(AdjustManager)
};
