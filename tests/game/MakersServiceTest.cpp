#include "OtherSide.h"
#include "online/GameCenterManager.h"
#include "platform/plugins/NxSavedGamesGPGS.h"
#include "platform/plugins/NxSocialGPGS.h"

// The game service of the device's maker, which can replace the game's own.
class MakersServiceTest : public OtherSideTest
{
protected:
    static constexpr std::string_view user = "com.sorrelkit.NxSocialGPGS.NxLocalUserGPGS.",
                                      saves = "com.sorrelkit.NxSocialGPGS.NxSavedGamesGPGS.";

    std::string heard;
    std::function<void(bool)> Hear()
    {
        return [this](bool isSuccess) { heard += isSuccess ? "yes " : "no "; };
    }
};

TEST_F(MakersServiceTest, ItServesAsTheGames)
{
    GameServices* own = GameServices::Active;
    NxSocialGPGS& social = NxSocialGPGS::Activate();
    GameServices& games = *GameServices::Active;
    EXPECT_EQ(&games, &social);
    EXPECT_EQ(device.TakeCalls(), "NxSocialGPGSInit('')\n");
    EXPECT_FALSE(games.IsAuthenticated());

    games.Authenticate([this](bool isSuccess) { Hear()(isSuccess); });
    device.answers["NxLocalUserGPGSGetCurrentPlayerJSON"] = "{\"id\":\"7\",\"name\":\"a\",\"displayName\":\"Mira\"}";
    device.CallBack(0, {true});
    Run(0.1f);
    EXPECT_EQ(heard, "yes ");
    EXPECT_EQ(games.UserName(), "Mira");

    device.TakeCalls();
    games.ReportScore(12, "wins", nullptr);
    games.ShowLeaderboardUI();
    games.ShowAchievementsUI();
    EXPECT_EQ(device.TakeCalls(), "NxSocialGPGSSubmitScore(12, 'wins', callback)\n"
                                  "NxSocialGPGSShowLeaderboardUI()\nNxSocialGPGSShowAchievementsUI()\n");

    GameCenterManager::Instance()->isAuthenticated();
    EXPECT_EQ(GameServices::Active, own) << "the game's own comes back by itself";
}

TEST_F(MakersServiceTest, AchievementsAndBoards)
{
    NxSocialGPGS& social = NxSocialGPGS::Instance();
    social.ReportProgress("first", 99.9, Hear());
    EXPECT_EQ(heard, "no ");
    EXPECT_EQ(device.TakeCalls(), "") << "only a whole one can be reported";

    std::optional<std::vector<NxAchievementGPGS>> achievements;
    social.LoadAchievements([&](const auto& loaded) { achievements = loaded; });
    device.CallBack(0, {"[{\"id\":\"a\",\"state\":1,\"type\":0},{\"id\":\"b\",\"type\":1,\"currentSteps\":3,"
                        "\"totalSteps\":4},{\"id\":\"c\",\"type\":1}]"});
    Run(0.1f);
    ASSERT_EQ(achievements->size(), 3u);
    EXPECT_EQ(achievements->at(0).percentCompleted, 0) << "revealed, but not unlocked";
    EXPECT_EQ(achievements->at(1).percentCompleted, 75);
    EXPECT_EQ(achievements->at(2).percentCompleted, 0);
    social.LoadAchievementDescriptions([&](const auto& loaded) { achievements = loaded; });
    device.CallBack(0, {""});
    Run(0.1f);
    EXPECT_FALSE(achievements);

    device.TakeCalls();
    const auto board = social.CreateLeaderboard();
    board->id = "wins";
    board->configuration = {NxLeaderboardType::Top, static_cast<TimeScope>(5), 10};
    heard.clear();
    board->LoadScores(Hear());
    device.CallBack(0, {"[{\"score\":90,\"playerId\":\"x\",\"rank\":1,\"timestampMillis\":0}]"});
    Run(0.1f);
    EXPECT_TRUE(board->loading) << "the player's own comes next";
    device.CallBack(0, {"{\"score\":5,\"playerId\":\"me\",\"rank\":31}"});
    Run(0.1f);
    EXPECT_EQ(device.TakeCalls(), "NxSocialGPGSLoadScores('wins', 2, 2, 10, callback)\n"
                                  "NxSocialGPGSLoadScores('wins', 0, 2, -1, callback)\n");
    EXPECT_EQ(heard, "yes ");
    EXPECT_EQ(board->scores.at(0).value, 90);
    EXPECT_EQ(board->localUserScore->rank, 31);
}

TEST_F(MakersServiceTest, NobodyHasToListenForAnAnswer)
{
    NxSocialGPGS& social = NxSocialGPGS::Instance();
    social.ReportProgress("first", 100, nullptr);
    device.CallBack(0, {true});
    Run(0.1f);

    for (const auto& [type, answers] :
         {std::pair{NxLeaderboardType::CurrentPlayer, std::vector{"{}"}}, {NxLeaderboardType::Top, {"[{}]", "{}"}}})
    {
        const auto board = social.CreateLeaderboard();
        board->configuration.leaderboardType = type;
        social.LoadScores(*board, nullptr);
        for (const char* answer : answers)
        {
            EXPECT_TRUE(social.GetLoading(*board));
            device.CallBack(0, {answer});
            Run(0.1f);
        }
        EXPECT_FALSE(social.GetLoading(*board));
        EXPECT_EQ(board->scores.size(), 1u);
    }
}

TEST_F(MakersServiceTest, ValuesAreKeptAmongThePlayersSavedGames)
{
    using Saves = NxSavedGamesGPGS;
    Saves::SetDouble("size", 2.5);
    Saves::SetString("name", "Mira");
    EXPECT_EQ(Saves::GetInt("size"), 2);
    EXPECT_EQ(Saves::GetInt("name", 9), 9);
    EXPECT_EQ(Saves::GetString("name"), "Mira");
    EXPECT_EQ(Saves::GetDateTime("nothing").localTicks, 0);

    Saves::Initialize(); // nobody is signed in, so the first call requests a sign-in
    Saves::Initialize();
    const std::string init = std::string(saves) + "NxSavedGamesGPGSInit()\n",
                      question = std::string(user) + "NxLocalUserGPGSIsAuthenticated()\n";
    EXPECT_EQ(device.TakeCalls(),
              init + question + std::string(user) + "NxLocalUserGPGSAuthenticate(callback)\n" + init + question);

    device.answers = {{"NxLocalUserGPGSIsAuthenticated", true}, {"NxSocialGPGSHasPermission", true}};
    Saves::Initialize();
    device.TakeCalls();
    Saves::SetInt("coins", 3, true);
    EXPECT_TRUE(device.TakeCalls().ends_with("SaveGameProgress('{\"coins\":3,\"name\":\"Mira\",\"size\":2.5}')\n"));

    device.CallBack("NxSavedGamesGPGSSetCallbacks", 0, {false}); // the save has failed
    Run(0.1f);
    EXPECT_EQ(Saves::GetInt("coins"), 3) << "the next save brings it";
    device.CallBack("NxSavedGamesGPGSSetCallbacks", 1, {""});
    Run(0.1f);
    EXPECT_FALSE(Saves::IsLoaded());
    EXPECT_FALSE(Saves::HasKey("coins"));
}
