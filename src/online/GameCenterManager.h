#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"
#include "platform/GameServices.h"

#include <memory>
#include <optional>
#include <string>

class OnlineService;
struct CloudSaveJsonDTO;

// An invitation to an online duel. An empty id stands for a duel with anybody.
struct Invitation
{
    std::string id, inviter; // inviter: the other player's name
};

// Connects the game with its game service: signs the player in when necessary, opens leaderboards and achievements,
// reports scores and receives invitations.
class GameCenterManager : public SingletonComponent<GameCenterManager>
{
public:
    static inline Event<> OnWillAuthenticate;
    static inline Event<bool> OnAuthentication; // whether it succeeded

    // IDs of the leaderboards
    static constexpr const char *LeaderboardWinsID = "wins", *LeaderboardApplesID = "apples",
                                *LeaderboardBirdsID = "birds";

    GameCenterManager();
    ~GameCenterManager() override;
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

    bool isAuthenticated();
    void ActivateClientConfiguration(); // sets GameServices::Active to gameServices
    void UseServices(std::unique_ptr<GameServices> services); // replaces gameServices
    void LoginUser();
    std::string UserName(); // empty: nobody is signed in
    OnlineService& Service() const { return *service; } // for saves and scores

    // These sign the player in first if necessary. If several calls wait for the sign-in, only the last is carried out.
    void OpenLeaderboard() { OpenSignedIn(&GameServices::ShowLeaderboardUI); }
    void OpenAchievements() { OpenSignedIn(&GameServices::ShowAchievementsUI); }

    // Scores aren't sent while nobody is signed in. StatisticsManager reports the current ones at the next sign-in.
    void ReportWinsLeaderboardScore(int32_t wins) { ReportScore(wins, LeaderboardWinsID); }
    void ReportApplesLeaderboardScore(int32_t apples) { ReportScore(apples, LeaderboardApplesID); }
    void ReportBirdsLeaderboardScore(int32_t birds) { ReportScore(birds, LeaderboardBirdsID); }
    void ReportAchievementProgress(const std::string& /*postfix*/) {} // the service stores no achievements

    // loadSave also reads saves of earlier versions. It returns none if the bytes aren't a save.
    struct CloudSaveDataObject;
    static std::optional<CloudSaveJsonDTO> loadSave(std::string_view bytes);
    static CloudSaveJsonDTO convertOldToNew(const CloudSaveDataObject& older);

    void OnInvitationReceived(const Invitation& invitation, bool shouldAutoAccept);
    void PostponeInvitation(const Invitation& invitation); // until the menu can show it, or it expires
    const Invitation& CurrentInvitation() const { return postponedInvitation; }
    bool IsInvitationOpen() const; // an invitation waits for the player's answer
    bool needsToShowInvitation = false; // true until the invitation is answered or expires

private:
    using Screen = void (GameServices::*)();
    void OpenSignedIn(Screen screen);
    void ReportScore(int32_t score, const std::string& board);
    void EndLogin(bool isSuccess);

    std::unique_ptr<OnlineService> service;
    std::unique_ptr<GameServices> gameServices;
    Screen pendingAction = nullptr; // opened after the next sign-in
    Invitation postponedInvitation;
    double invitationEnd = 0; // unscaled seconds

    REFLECT_IN_SOURCE(GameCenterManager)
};
