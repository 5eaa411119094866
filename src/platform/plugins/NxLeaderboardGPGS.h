#pragma once

#include "platform/plugins/NxScoreGPGS.h"

#include <memory>
#include <optional>

ENUM(NxLeaderboardType, CurrentPlayer = 0, Centered = 1, Top = 2)
ENUM(TimeScope, Today = 0, Week = 1, AllTime = 2)

struct LeaderboardConfiguration
{
    NxLeaderboardType leaderboardType = NxLeaderboardType::CurrentPlayer;
    TimeScope timeScope = TimeScope::AllTime;
    int32_t rowCount = 25; // -1: unspecified
};

// A leaderboard with the scores that were last loaded. A load in progress keeps the object alive.
class NxLeaderboardGPGS : public std::enable_shared_from_this<NxLeaderboardGPGS>
{
public:
    void LoadScores(std::function<void(bool)> callback);
    void LoadLocalUserScore(std::function<void(bool)> callback);

    std::string id, title = "Default";
    LeaderboardConfiguration configuration;
    bool loading = false;
    std::optional<NxScoreGPGS> localUserScore;
    std::vector<NxScoreGPGS> scores;
};
