#pragma once

#include "core/DateTime.h"
#include "engine/Reflect.h"

#include <functional>
#include <string>

struct NxNativeScore
{
    int64_t score = 0;
    int64_t timestampMillis = 0; // since 1970, UTC
    std::string displayScore, playerId;
    int64_t rank = 0;

    std::string ToString() const;

    REFLECT(NxNativeScore, score, timestampMillis, displayScore, playerId, rank)
};

// A player's score on a leaderboard.
struct NxScoreGPGS
{
    NxScoreGPGS() = default;
    NxScoreGPGS(std::string leaderboardID, const NxNativeScore& score);

    void ReportScore(std::function<void(bool)> callback) const;

    std::string leaderboardID;
    int64_t value = 0;
    DateTime date;
    std::string formattedValue, userID;
    int32_t rank = 0;
};

// Converts a time of the service, in ms since 1970, to a date. A time before 1970 or after 9999 gives an empty
// DateTime.
DateTime DateOfGPGS(int64_t milliseconds);
