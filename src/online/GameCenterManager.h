#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"
#include "platform/GameServices.h"

#include <memory>
#include <optional>
#include <string>

class OnlineService;
struct CloudSaveJsonDTO;

// Another player's challenge.
struct Invitation
{
    std::string id, inviter; // whose name the popup shows
};

// The game's one contact with its game service: signs the player in when something needs it, opens the service's own
// screens, reports scores and hears of invitations.
class GameCenterManager : public SingletonComponent<GameCenterManager>
{
public:
    static inline Event<> OnWillAuthenticate;
    static inline Event<bool> OnAuthentication; // whether it succeeded

    // Names of the boards
    static constexpr const char *LeaderboardWinsID = "wins", *LeaderboardApplesID = "apples",
                                *LeaderboardBirdsID = "birds";

    GameCenterManager();
    ~GameCenterManager() override;
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

    bool isAuthenticated();
    void ActivateClientConfiguration(); // makes this service the game's again
    void UseServices(std::unique_ptr<GameServices> services); // in place of the online service's
    void LoginUser();
    std::string UserName(); // empty: nobody is signed in
    OnlineService& Service() const { return *service; } // for saves and rooms

    // What needs a sign-in waits for it. Of several such requests only the last is kept.
    void OpenLeaderboard() { OpenSignedIn(&GameServices::ShowLeaderboardUI); }
    void OpenAchievements() { OpenSignedIn(&GameServices::ShowAchievementsUI); }

    // Lost while nobody is signed in: the next sign-in reports the values of then.
    void ReportWinsLeaderboardScore(int32_t wins) { ReportScore(wins, LeaderboardWinsID); }
    void ReportApplesLeaderboardScore(int32_t apples) { ReportScore(apples, LeaderboardApplesID); }
    void ReportBirdsLeaderboardScore(int32_t birds) { ReportScore(birds, LeaderboardBirdsID); }
    void ReportAchievementProgress(const std::string& /*postfix*/) {} // the service keeps none

    // What a save holds, of whichever version. None if it is neither.
    struct CloudSaveDataObject;
    static std::optional<CloudSaveJsonDTO> loadSave(std::string_view bytes);
    static CloudSaveJsonDTO convertOldToNew(const CloudSaveDataObject& older);

    void OnInvitationReceived(const Invitation& invitation, bool shouldAutoAccept);
    void PostponeInvitation(const Invitation& invitation); // until the menu is free for it, or it has run out
    const Invitation& CurrentInvitation() const { return postponedInvitation; }
    bool IsInvitationOpen() const; // the player hasn't answered it
    bool needsToShowInvitation = false; // nor has it run out

private:
    using Screen = void (GameServices::*)();
    void OpenSignedIn(Screen screen);
    void ReportScore(int32_t score, const std::string& board);
    void EndLogin(bool isSuccess);

    std::unique_ptr<OnlineService> service;
    std::unique_ptr<GameServices> gameServices;
    Screen pendingAction = nullptr; // after the next sign-in
    Invitation postponedInvitation;
    double invitationEnd = 0; // unscaled seconds

    REFLECT_IN_SOURCE(GameCenterManager)
};
