#pragma once

#include "engine/Action.h"

#include <cstdint>
#include <string>

// What a game service does for the game beside rooms and saves: the player's account there, boards and achievements.
// Answers come on the main thread. One service at a time is the game's.
class GameServices
{
public:
    virtual ~GameServices() = default;

    virtual bool IsAuthenticated() const = 0;
    virtual std::string UserName() const = 0; // as others see it; empty: nobody is signed in
    virtual void Authenticate(Action<bool> onFinished) = 0; // whether somebody is signed in now

    virtual void ReportScore(int32_t score, const std::string& board, Action<bool> onFinished) = 0;
    virtual void ShowLeaderboardUI() = 0;
    virtual void ShowAchievementsUI() = 0;

    static inline GameServices* Active = nullptr; // none outside a game
};
