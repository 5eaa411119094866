#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

#include <string>

// Another player's challenge.
struct Invitation
{
    std::string id, inviter; // whose name the popup shows
};

// Sign-in, leaderboards and achievements of a game service. Nobody is signed in, so nothing is reported.
class GameCenterManager : public SingletonComponent<GameCenterManager>
{
public:
    static inline Event<> OnWillAuthenticate;
    static inline Event<bool> OnAuthentication; // whether it succeeded

    bool isAuthenticated() const { return false; }
    void LoginUser() {}
    void OpenLeaderboard() {}
    void OpenAchievements() {}
    void ReportWinsLeaderboardScore(int32_t) {}
    void ReportApplesLeaderboardScore(int32_t) {}
    void ReportBirdsLeaderboardScore(int32_t) {}
    void ReportAchievementProgress(const std::string& /*postfix*/) {}

    void OnInvitationReceived(const Invitation& invitation, bool shouldAutoAccept);
    const Invitation& CurrentInvitation() const { return postponedInvitation; }
    bool needsToShowInvitation = false; // it came while the player wasn't in the menu

private:
    Invitation postponedInvitation;

    REFLECT(GameCenterManager)
};
