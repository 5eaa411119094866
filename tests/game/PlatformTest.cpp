#include "GameTest.h"
#include "platform/AdvertisingManager.h"
#include "platform/JSWrapper.h"
#include "platform/SimulatedPlatform.h"
#include "ui/GUIPopupManager.h"

// The game with a simulated store.
class PlatformTest : public GameTest
{
protected:
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(StartTheGame({.hasWindow = false, .seed = 1}));
        Run(0.1f);
    }
    static SimulatedPlatform& Store() { return *JSWrapper::inst()->Owner()->Get<SimulatedPlatform>(); }

    // Adds the answer to `answers`: + for a reward, - for none.
    void AskForVideo()
    {
        AdvertisingManager::Instance()->ShowVideo([this](bool isEarned) { answers += isEarned ? '+' : '-'; });
    }

    std::string answers;
};

TEST_F(PlatformTest, EveryAskerForAVideoHearsOnceHowItEnded)
{
    const struct
    {
        const char* name;
        bool isOnline;
        VideoOutcome outcome;
        const char* answers; // to two requests at once
        float longest;       // seconds until both are answered
    } cases[] = {{"watched", true, VideoOutcome::Earned, "++", 12},
                 {"refused", true, VideoOutcome::Refused, "--", 6},
                 {"offline", false, VideoOutcome::Earned, "--", 0},
                 {"unanswered", true, VideoOutcome::Unanswered, "--", 21}};
    for (const auto& [name, isOnline, outcome, expected, longest] : cases)
    {
        Store().isOnline = isOnline;
        Store().videoOutcome = outcome;
        answers.clear();
        AskForVideo();
        AskForVideo();
        Run(longest);
        EXPECT_EQ(answers, expected) << name;
        EXPECT_EQ(GUIPopupManager::Instance()->ActivePopup() != nullptr, !isOnline) << name << ": a word about it";
        for (int asker = 0; asker < 2; asker++) // offline, each request opens a popup
            GUIPopupManager::Instance()->ClearAll();
        EXPECT_FALSE(GUIPopupManager::Instance()->ActivePopup()) << name;
        Run(15);
        EXPECT_EQ(answers, expected) << name << ", later";
    }
}

TEST_F(PlatformTest, AnAnswerMayLeadToTheNextVideo)
{
    AdvertisingManager::Instance()->ShowVideo([this](bool) { AskForVideo(); });
    Run(12);
    EXPECT_EQ(answers, "+");
}

TEST_F(PlatformTest, OnlyWhoAgreesToTargetedAdsSeesTheVideoThatAskedForThem)
{
    const struct
    {
        int32_t askers; // a later request replaces the first one
        std::string button;
        const char* answers;
    } cases[] = {{1, "agree", "+"}, {1, "refuse", "-"}, {2, "agree", "-+"}};
    for (const auto& [askers, button, expected] : cases)
    {
        answers.clear();
        for (int32_t asker = 0; asker < askers; asker++)
        {
            CVAdsManager::Instance()->ShowTargetedAdsPopup([this](bool isEarned) { answers += isEarned ? '+' : '-'; });
            Run(0.5f);
        }
        const GUIPopup* question = GUIPopupManager::Instance()->ActivePopup();
        ASSERT_TRUE(question);
        GUIButton* answer = ButtonIn(question->Owner(), "ui.popup.targetedads.settings." + button);
        ASSERT_TRUE(answer) << button;
        answer->SimulateClick();
        Run(12);
        EXPECT_EQ(answers, expected) << button;
        EXPECT_FALSE(GUIPopupManager::Instance()->ActivePopup()) << button;
    }
}

// Each press closes what lies on top, and nothing below it.
TEST_F(PlatformTest, TheBackKeyClosesAVideoBeforeThePopupThatAskedForIt)
{
    GUIPopupManager::Instance()->ShowPopup(PopupType::MisteryBoxReplay);
    AskForVideo();
    Run(0.5f);
    PressBack();
    EXPECT_EQ(answers, "-");
    EXPECT_TRUE(GUIPopupManager::Instance()->ActivePopup());
    PressBack();
    EXPECT_FALSE(GUIPopupManager::Instance()->ActivePopup());
}

// The first press may have been meant for the previous screen, so it only shows a question.
TEST_F(PlatformTest, TheMenuIsLeftAtTheSecondPress)
{
    AwaitScreen();
    const auto goesOnAfterPress = [] {
        GUIScreenManager::Instance()->CurrentActiveScreen()->BackButtonPressed();
        return FrameLoop::Advance(Clock::fixedStep);
    };
    EXPECT_TRUE(goesOnAfterPress());
    Run(5);
    EXPECT_TRUE(goesOnAfterPress()) << "the question has gone";
    EXPECT_FALSE(goesOnAfterPress());
}

TEST_F(PlatformTest, ThePlayerClosesOnlySoManyBanners)
{
    JSWrapper* bridge = JSWrapper::inst();
    const auto closeBanner = [bridge](const char* created) {
        bridge->ReceiveMessage("OnBannerCreated", created);
        bridge->ReceiveMessage("OnBannerHide", "");
    };
    const auto isShown = [&] {
        bool isCalledBack = false;
        bridge->ShowBannerCall("banner", false, [&isCalledBack] { isCalledBack = true; });
        bridge->ReceiveMessage("OnBannerCreated", "0"); // "0": failed, so the callback is called 10 s later
        Run(10.1f);
        return isCalledBack;
    };
    EXPECT_TRUE(isShown());
    closeBanner("0");
    closeBanner("no number");
    closeBanner("1");
    bridge->HideBannerCall(); // the game's own hiding doesn't count
    bridge->ReceiveMessage("OnBannerHide", "");
    closeBanner("1");
    EXPECT_TRUE(isShown());
    closeBanner("1");
    EXPECT_FALSE(isShown());
}

TEST_F(PlatformTest, TheStoreHearsOnceWhereThePlayerIs)
{
    std::string places;
    Log::SetListener([&places](LogLevel, std::string_view line) {
        constexpr std::string_view told = "#JSWrapper::TrackEvent: enter_game_";
        if (line.starts_with(told))
            places.append(line.substr(told.size())).append(" ");
    });
    EnterMatch();
    PressBack(); // opens the pause screen
    GUIScreenManager::Instance()->HideCurrentScreen(true);
    GUIScreenManager::Instance()->ShowScreen(GUIScreenType::Main);
    AwaitScreen();
    Log::SetListener(nullptr);
    EXPECT_EQ(places, "game lobby ");
}
