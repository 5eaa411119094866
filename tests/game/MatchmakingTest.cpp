#include "GameTest.h"
#include "SimulatedOpponent.h"

#include "duel/LevelsManager.h"
#include "engine/Scene.h"
#include "engine/Skeleton.h"
#include "online/LevelMultiplayer.h"
#include "screens/MenuScreen.h"
#include "ui/GUIPopupManager.h"

// The way from the menu into an online match, with an opponent who does what the test says.
class MatchmakingTest : public GameTest
{
protected:
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(StartTheGame({.hasWindow = false, .seed = 5}));
        Run(2);
        AwaitScreen();
        opponent = SimulatedOpponent::Appear();
    }

    static PopupType Shown()
    {
        const GUIPopup* popup = GUIPopupManager::Instance()->ActivePopup();
        return popup ? popup->TypePopup() : PopupType::None;
    }
    static GUIScreenType Screen() { return GUIScreenManager::Instance()->ActiveScreen(); }
    static MenuScreen* Menu()
    {
        return GUIScreenManager::Instance()->GetScreenByType(GUIScreenType::Main)->As<MenuScreen>();
    }
    static void Press(std::string_view caption)
    {
        Run(1); // until it can be touched
        for (SceneObject* whole : {GUIPopupManager::Instance()->Owner(), GUIScreenManager::Instance()->Owner()})
            if (GUIButton* button = ButtonIn(whole, caption))
            {
                button->SimulateClick();
                Run(0.5f);
                return;
            }
        FAIL() << "there is no button " << caption;
    }
    static void AcceptInvitation()
    {
        SimulatedOpponent::Invite();
        Press("ui.popup.invitation.accept");
    }
    void EnterRoom()
    {
        AcceptInvitation();
        Press("ui.button.play");
        ASSERT_TRUE(opponent->IsAwaited());
        opponent->Come();
    }

    SimulatedOpponent* opponent = nullptr;
};

TEST_F(MatchmakingTest, AnAcceptedInvitationLeadsToTheMatch)
{
    EnterRoom();
    Run(8);
    Level* level = LevelsManager::Instance()->CurrentLevel();
    ASSERT_TRUE(level && level->As<LevelMultiplayer>());
    EXPECT_EQ(Shown(), PopupType::None);

    const auto isSpeaking = [](std::string_view skin) {
        for (SkeletonAnimation* actor : Scene::FindAll<SkeletonAnimation>())
            if (actor->skinName == skin)
                return actor->State().CurrentAnimation(0) != nullptr;
        return false;
    };
    EXPECT_FALSE(isSpeaking("actors/emoji_right"));
    opponent->Greet();
    Run(0.1f);
    EXPECT_TRUE(isSpeaking("actors/emoji_right"));
    EXPECT_FALSE(isSpeaking("actors/emoji_left")) << "that is the player's own";
}

TEST_F(MatchmakingTest, ASearchEndsAfterHalfAMinuteAndNoLaterOneWithIt)
{
    AcceptInvitation();
    Press("ui.button.play");
    EXPECT_EQ(Shown(), PopupType::MatchmakingWaiting);
    Run(15);
    Press("Close"); // it is given up
    EXPECT_FALSE(opponent->IsAwaited());

    Press("ui.button.play");
    Run(20); // the first one would be over
    EXPECT_EQ(Shown(), PopupType::MatchmakingWaiting);
    Run(10);
    EXPECT_EQ(Shown(), PopupType::FailedToFindOpponent);
    EXPECT_FALSE(opponent->IsAwaited());
    Press("ui.button.ok");
    Press("ui.button.play");
    EXPECT_TRUE(opponent->IsAwaited()) << "the player can search again";
}

TEST_F(MatchmakingTest, NobodyIsLeftWaitingBeforeAMatch)
{
    struct
    {
        const char* what;
        std::function<void()> happens;
        PopupType told;
    } cases[] = {{"leaves", [this] { opponent->Leave(); }, PopupType::NoInternetOpponent},
                 {"loses the line", [this] { opponent->BreakLine(); }, PopupType::NoInternet},
                 {"says nothing", [] {}, PopupType::FailedToJoinRoom}};
    opponent->agrees = false;
    for (const auto& [what, happens, told] : cases)
    {
        EnterRoom();
        Run(1);
        happens();
        Run(11);
        EXPECT_EQ(Shown(), told) << what;
        EXPECT_EQ(Screen(), GUIScreenType::Main);
        Press("ui.button.ok");
        Menu()->BackButtonPressed();
        Run(1);
    }
}

TEST_F(MatchmakingTest, WhoLeavesTheChoiceOfAFighterDeclines)
{
    AcceptInvitation();
    ASSERT_EQ(Menu()->CurrentPhase(), MenuPhase::First);
    EXPECT_EQ(opponent->LastDeclined(), "");
    Menu()->BackButtonPressed();
    EXPECT_EQ(opponent->LastDeclined(), "an invitation");
}

TEST_F(MatchmakingTest, TheInvitedOpponentIsWaitedForWhileHeChooses)
{
    AcceptInvitation();
    Press("ui.button.play");
    opponent->Accept();
    Run(40); // longer than a search
    EXPECT_EQ(Shown(), PopupType::WaitForOpponentChoosing);
    opponent->Come();
    Run(1);
    EXPECT_EQ(Screen(), GUIScreenType::Versus);
    EXPECT_TRUE(opponent->IsInRoom());
}

TEST_F(MatchmakingTest, WhoDoesNotWaitAnyLongerLeavesTheRoom)
{
    AcceptInvitation();
    Press("ui.button.play");
    opponent->Accept();
    Run(1);
    Press("Close");
    EXPECT_FALSE(opponent->IsAwaited());
    EXPECT_EQ(Shown(), PopupType::None);
}
