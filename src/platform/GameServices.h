#pragma once

#include "engine/Action.h"

#include <cstdint>
#include <string>

// The part of a game service that handles the player's account, leaderboards and achievements. Callbacks are called on
// the main thread. Only one service is used at a time.
class GameServices
{
public:
    virtual ~GameServices() = default;

    virtual bool IsAuthenticated() const = 0;
    virtual std::string UserName() const = 0; // the name that other players see; empty: nobody is signed in
    virtual void Authenticate(Action<bool> onFinished) = 0; // callback: whether the player is signed in now

    virtual void ReportScore(int32_t score, const std::string& board, Action<bool> onFinished) = 0;
    virtual void ShowLeaderboardUI() = 0;
    virtual void ShowAchievementsUI() = 0;

    static inline GameServices* Active = nullptr; // the service in use; none while the game starts or ends
};
