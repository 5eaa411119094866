#include "GameTest.h"
#include "core/LocalisationManager.h"
#include "engine/Particles.h"
#include "engine/Table.h"
#include "meta_ui/FennelhopButton.h"
#include "online/ScoresPopup.h"
#include "online/SubscribeManager.h"
#include "platform/AdvertisingManager.h"
#include "platform/JSWrapper.h"
#include "platform/RewardVideoPanel.h"
#include "platform/SimulatedPlatform.h"
#include "progression/StatisticsManager.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatSpriteCollectionData.h"
#include "screens/GameScreen.h"
#include "ui/GUIPopupManager.h"
#include "ui/ProgressBar.h"

#include <set>

class SmallPopups : public GameTest
{
protected:
    void SetUp() override { ASSERT_NO_FATAL_FAILURE(StartInMenu()); }
};

TEST_F(SmallPopups, TheSettingsLeadToTheLanguagesAndTheNews)
{
    GUIScreenManager::Instance()->HideCurrentAndShow(GUIScreenType::Settings);
    AwaitScreen();
    const SceneObject* settings = GUIScreenManager::Instance()->CurrentActiveScreen()->Owner();
    for (const auto& [row, type] : {std::pair{"ButtonLanguageCell", PopupType::ChangeLanguage},
                                    {"ButtonCustomerSupportCell", PopupType::WhatsNew}})
    {
        GUIButton* button = ButtonIn(settings, row);
        ASSERT_TRUE(button) << row;
        button->SimulateClick();
        ASSERT_TRUE(GUIPopupManager::Instance()->ActivePopup()) << row;
        EXPECT_EQ(ShownPopup(), type);
        GUIPopupManager::Instance()->ClearAll();
    }
}

TEST_F(SmallPopups, EveryLanguageCanBeChosen)
{
    const LocalisationManager* localisation = LocalisationManager::Instance();
    const std::vector<LanguageAsset>& languages = localisation->Languages();
    ASSERT_GE(languages.size(), 3u);
    const GUIPopup* popup = GUIPopupManager::Instance()->ShowPopup(PopupType::ChangeLanguage);
    Run(1);
    std::set<std::string> greetings, captions; // captions: the texts of a label behind the popup
    const auto texts = GUIScreenManager::Instance()->Owner()->GetAllInChildren<FlatTextMesh>();
    const auto caption = std::ranges::find_if(
        texts, [](const FlatTextMesh* text) { return text->Data().text == "ui.main.mode.tournament"; });
    ASSERT_NE(caption, texts.end());
    const std::vector<LanguageAsset> lastFirst(languages.rbegin(), languages.rend());
    for (const LanguageAsset& language : lastFirst) // the first language is already selected
    {
        GUIButton* button = ButtonIn(popup->Owner(), language.languageName);
        ASSERT_TRUE(button) << language.languageName;
        button->SimulateClick();
        EXPECT_EQ(localisation->CurrentLanguageAssetLanguageName(), language.languageName);
        EXPECT_EQ(StatisticsManager::Instance()->CurrentLanguage(), language.languages.front()) << "at the next start";
        greetings.insert(LocalisationManager::GetTextByKey("ui.button.play"));
        captions.insert((*caption)->FormattedText().ToString());
    }
    EXPECT_EQ(greetings.size(), languages.size());
    EXPECT_EQ(captions.size(), languages.size());
}

TEST_F(SmallPopups, OnesOwnPlaceIsLitOnABoardAndThereThoughItIsFarBelow)
{
    auto* popup = GUIPopupManager::Instance()->Show<ScoresPopup>(PopupType::Scores);
    const ScoresPopup::Place best{1, "a", "Goose", 9}, second{2, "b", "Radish", 7}, last{1204, "c", "Turnip", 2};
    for (const ScoresPopup::Place& own : {second, last})
    {
        popup->ShowBoard(0, {.best = {best, second}, .own = own});
        const auto pictures = popup->Owner()->GetAllInChildren<FlatSlicedSprite>();
        const auto light = std::ranges::find_if(
            pictures, [](const FlatSlicedSprite* picture) { return picture->Region()->name == "ui/health-white"; });
        ASSERT_NE(light, pictures.end()) << own.name;
        const Transform* line = (*light)->GetTransform();
        while (line->Object()->Name() != "Line")
            line = line->Parent();
        const auto words = line->Object()->GetAllInChildren<FlatTextMesh>();
        EXPECT_TRUE(std::ranges::any_of(words, [&](FlatTextMesh* text) {
            return text->FormattedText().ToString() == own.name;
        })) << own.name;
    }
}

TEST_F(SmallPopups, ARatingThatNobodyWaitsForClosesItsPopup)
{
    const GUIPopup* popup = GUIPopupManager::Instance()->ShowPopup(PopupType::Rate);
    Run(1);
    ButtonIn(popup->Owner(), "rate_ok")->SimulateClick();
    Run(1);
    EXPECT_FALSE(GUIPopupManager::Instance()->ActivePopup());
}

// A button for another game appears in a match after a certain finishing scene, until the player has tapped it once.
TEST_F(SmallPopups, TheOtherGameIsShownUntilItWasLookedAt)
{
    for (const bool isFollowed : {false, false, true, true})
    {
        EnterMatch();
        Run(3);
        GameScreen* match = GUIScreenManager::Instance()->GameScreen();
        const bool wasFollowed = StatisticsManager::Instance()->IsFennelhopButtonClicked();
        const auto* promotion = match->Owner()->GetInChildren<FennelhopButton>();
        ASSERT_EQ(promotion != nullptr, !wasFollowed);
        if (!promotion)
            continue;
        const auto button = [promotion] { return promotion->Owner()->GetInChildren<GUIButton>(); };
        EXPECT_FALSE(button()) << "before it is called for";
        match->ShowFennelhopButton();
        Run(1);
        ASSERT_TRUE(button());
        if (!isFollowed)
            continue;
        button()->SimulateClick();
        Run(1);
        EXPECT_FALSE(button());
    }
}

TEST_F(SmallPopups, TheOfferToFollowAPageNamesItsNetworkAndSparkles)
{
    for (const auto& [network, picture] : {std::pair{"Instagram", "ui/symbol-camera"}, {"Facebook", "ui/symbol-thumb"}})
    {
        const std::string offer =
            R"({"subscribeGiftCharacters": [{"subscribeCharacter": "Neko", "subscribeLinks": [{"type": ")";
        TableReader::ReadText(offer + network + "\"}]}]}", Reflected(*GiftManager::Instance()), "the test");
        SubscribeManager::Instance()->SetSubscribeCharacter(nullptr);
        const GUIPopup* popup = GUIPopupManager::Instance()->ShowPopup(PopupType::Subscribe);
        Run(1.5f);
        const GUIButton* button = ButtonIn(popup->Owner(), "ui.button.follow");
        ASSERT_TRUE(button);
        EXPECT_EQ(button->icon->SpriteId(), FlatSpriteCollectionData::Get("interface").GetSpriteIdByName(picture));
        size_t stars = 0;
        for (const ParticleSystem* sparks : popup->Owner()->GetAllInChildren<ParticleSystem>())
            stars += sparks->Count();
        EXPECT_GT(stars, 3u) << network;
    }
}

TEST_F(SmallPopups, WhoAsksForAVideoIsToldThatThereIsNone)
{
    JSWrapper::inst()->Owner()->Get<SimulatedPlatform>()->videoOutcome = VideoOutcome::Refused;
    AdvertisingManager::Instance()->ShowVideo([](bool) {});
    Run(1);
    EXPECT_TRUE(IsWritten("ui.popup.novideo.text", GUIScreenManager::Instance()->Owner()));
}

TEST_F(SmallPopups, AVideoIsSeenInFrontOfThePopupThatOffersItAndCountsDown)
{
    const GUIPopup* popup = GUIPopupManager::Instance()->ShowPopup(PopupType::SuperGift);
    Run(1);
    AdvertisingManager::Instance()->ShowVideo([](bool) {});
    Run(1);
    const auto* video = GUIScreenManager::Instance()->Owner()->GetInChildren<RewardVideoPanel>();
    ASSERT_TRUE(video);
    for (const Renderer* part : video->Owner()->GetAllInChildren<Renderer>(true))
        ASSERT_GT(part->sortingOrder, popup->MaxOrderInLayer()) << part->Owner()->Name();

    Run(0.5f);
    const auto* bar = video->Owner()->GetInChildren<ProgressBar>();
    float filled = 0;
    for (const int32_t secondsLeft : {4, 2, 0})
    {
        const std::string words =
            secondsLeft > 0 ? LocalisationManager::GetTextWithNumber("ui.video.time", secondsLeft) : "ui.video.earned";
        EXPECT_TRUE(IsWritten(words, video->Owner())) << words;
        EXPECT_GT(bar->ActualFill(), filled);
        filled = bar->ActualFill();
        Run(secondsLeft > 2 ? 2 : 1.7f);
    }
}
