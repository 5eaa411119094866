#pragma once

#include "core/SingletonComponent.h"

#include <string>
#include <vector>

// The player's milestones, for an attribution service. There is none: the tokens of this run's events are kept here and
// sent nowhere.
class AdjustManager : public SingletonComponent<AdjustManager>
{
public:
    struct EventTokens
    {
        static constexpr std::string_view GAME_LOGIN = "p3vna8", VIDEO_AD_VIEWED = "u8bnt5", TWO_MATCHES_WON = "f4ntw2",
                                          FIVE_MATCHES_WON = "y7qzm3", SEVEN_MATCHES_WON = "e2vhk6",
                                          TEN_MATCHES_WON = "t9cub5", TWELVE_MATCHES_WON = "a8mwd1",
                                          FIFTEEN_MATCHES_WON = "g3prx7", TWENTY_MATCHES_WON = "n5kej9";
    };

    void OnEnable() override;

    void TrackMatchWin(int32_t wins); // all of the player's; a few counts are milestones
    void TrackVideoAdViewed() { TrackEvent(EventTokens::VIDEO_AD_VIEWED); }
    void TrackEvent(std::string_view token) { trackedEvents.push_back(token); }

    const std::vector<std::string_view>& TrackedEvents() const { return trackedEvents; }

private:
    void TapToStartScreen_OnLoaderRemoved() { TrackEvent(EventTokens::GAME_LOGIN); }
    void AdvertisingManager_OnVideoAdFinish(bool isWatched);

    std::vector<std::string_view> trackedEvents;

    REFLECT(AdjustManager)
};
