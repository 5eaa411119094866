/*
 * Declares the service's settings and the class through which the game reaches its player,
 * achievements, leaderboards and permissions. The GameServices overrides forward to localUser() or
 * to the platform side, and the other functions offer a wider set of operations, some of which do
 * nothing. Activate() has to run before the web client ID is available. Results arrive through
 * callbacks, and leaderboard objects load themselves through this class.
 */
#pragma once

#include "core/ScriptableSingleton.h"
#include "platform/GameServices.h"
#include "platform/native/AndroidManifestElement.h"
#include "platform/native/NxAndroidJavaSingletone.h"
#include "platform/plugins/NxAchievementGPGS.h"
#include "platform/plugins/NxLeaderboardGPGS.h"
#include "platform/plugins/NxLocalUserGPGS.h"

// HasPermission() and RequestPermission() hand these values to the platform side, so the numbers
// must stay in step with it.
ENUM(NxGooglePermission, Profile = 0, DriveAppFolder = 1, GamesLite = 2)

struct NxGPGSSettings : ScriptableSingleton<NxGPGSSettings>
{
    std::string appId, webClientId;
    std::vector<AndroidManifestElement> androidManifestElements;

    static std::vector<AndroidManifestElement> AndroidManifestElements();

    REFLECT(NxGPGSSettings, appId, webClientId, androidManifestElements)
};

// The game service of the device's maker. At present, the game doesn't use it.
class NxSocialGPGS final : public GameServices, private NxAndroidJavaSingletone<NxSocialGPGS>
{
public:
    // A list without elements means that loading succeeded but found nothing. NxLeaderboardGPGS
    // reports both cases as false.
    template <class T>
    using WhenLoaded = std::function<void(const std::optional<std::vector<T>>&)>; // none: loading failed

    // Creates the object on first use but doesn't initialize the platform side. That is done by
    // Activate().
    static NxSocialGPGS& Instance();
    static NxSocialGPGS& Activate();

    // The operations of GameServices
    bool IsAuthenticated() const override { return localUser().authenticated(); }
    // This is the copy taken at the last successful sign-in, whereas IsAuthenticated() asks the
    // platform each time.
    std::string UserName() const override { return localUser().userName; }
    void Authenticate(Action<bool> onFinished) override { localUser().Authenticate(std::move(onFinished)); }
    void ReportScore(int32_t score, const std::string& board, Action<bool> onFinished) override;
    void ShowLeaderboardUI() override { CallStatic("NxSocialGPGSShowLeaderboardUI"); }
    void ShowAchievementsUI() override { CallStatic("NxSocialGPGSShowAchievementsUI"); }

    static NxLocalUserGPGS& localUser() { return NxLocalUserGPGS::Instance(); }
    void SignOut() { CallStatic("NxSocialGPGSSignOut"); }
    // The player signs in through localUser(). These functions do nothing and never call their callbacks.
    void Authenticate(NxLocalUserGPGS&, std::function<void(bool)>) {}
    void Authenticate(NxLocalUserGPGS&, std::function<void(bool, std::string /*message*/)>) {}
    void LoadFriends(NxLocalUserGPGS&, std::function<void(bool)>) {}
    void LoadUsers(const std::vector<std::string>& /*ids*/, WhenLoaded<NxUserProfileGPGS>) {}

    void ReportProgress(const std::string& achievementId, double progress, std::function<void(bool)> callback);
    // Does nothing and never calls its callback.
    void IncrementAchievement(const std::string& /*id*/, int32_t /*steps*/, std::function<void(bool)>) {}
    void LoadAchievements(WhenLoaded<NxAchievementGPGS> callback); // each contains its description
    void LoadAchievementDescriptions(WhenLoaded<NxAchievementGPGS> callback) { LoadAchievements(std::move(callback)); }
    static NxAchievementGPGS CreateAchievement() { return {}; }

    void SubmitScore(int64_t score, const std::string& leaderboardId, std::function<void(bool)> callback);
    std::shared_ptr<NxLeaderboardGPGS> CreateLeaderboard() const;
    // Uses LeaderboardConfig as it is at the time of the call. The next overload takes its own
    // configuration instead.
    void LoadScores(const std::string& leaderboardID, WhenLoaded<NxScoreGPGS> callback);
    void LoadScores(const std::string& id, const LeaderboardConfiguration& wanted, WhenLoaded<NxScoreGPGS> callback);
    // Stores the scores in the board and only tells the callback whether it worked. A shared_ptr
    // must own the board, as one from CreateLeaderboard() is.
    void LoadScores(NxLeaderboardGPGS& board, std::function<void(bool)> callback)
    {
        board.LoadScores(std::move(callback));
    }
    static bool GetLoading(const NxLeaderboardGPGS& board) { return board.loading; }

    bool IsRequestAuthCode() const { return !webClientId.empty(); }
    std::string GetServerAuthCode() const; // empty if there is no webClientId
    static bool HasPermission(NxGooglePermission permission);
    static void RequestPermission(NxGooglePermission permission, std::function<void(bool)> callback);

    // Defaults for LoadScores() with just an ID, and for the type and time scope of new boards.
    // Unless changed, it asks for the current player's score of all time.
    LeaderboardConfiguration LeaderboardConfig;

private:
    std::string webClientId;
};
