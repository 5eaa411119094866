#include "GameTest.h"
#include "core/LocalisationManager.h"
#include "engine/Particles.h"
#include "engine/Table.h"
#include "meta_ui/FennelhopButton.h"
#include "online/SubscribeManager.h"
#include "platform/AdvertisingManager.h"
#include "platform/RewardVideoPanel.h"
#include "progression/StatisticsManager.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatSpriteCollectionData.h"
#include "screens/GameScreen.h"
#include "ui/GUIPopupManager.h"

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
        EXPECT_EQ(GUIPopupManager::Instance()->ActivePopup()->TypePopup(), type);
        GUIPopupManager::Instance()->ClearAll();
    }
}

TEST_F(SmallPopups, EveryLanguageCanBeChosen)
{
    const LocalisationManager* texts = LocalisationManager::Instance();
    ASSERT_GE(texts->Languages().size(), 3u);
    const GUIPopup* popup = GUIPopupManager::Instance()->ShowPopup(PopupType::ChangeLanguage);
    Run(1);
    std::set<std::string> greetings;
    const std::vector<LanguageAsset> lastFirst(texts->Languages().rbegin(), texts->Languages().rend());
    for (const LanguageAsset& language : lastFirst) // the first one is there already
    {
        GUIButton* button = ButtonIn(popup->Owner(), language.languageName);
        ASSERT_TRUE(button) << language.languageName;
        button->SimulateClick();
        EXPECT_EQ(texts->CurrentLanguageAssetLanguageName(), language.languageName);
        EXPECT_EQ(StatisticsManager::Instance()->CurrentLanguage(), language.languages.front()) << "at the next start";
        greetings.insert(LocalisationManager::GetTextByKey("ui.button.play"));
    }
    EXPECT_EQ(greetings.size(), texts->Languages().size());
}

TEST_F(SmallPopups, ARatingThatNobodyWaitsForClosesItsPopup)
{
    const GUIPopup* popup = GUIPopupManager::Instance()->ShowPopup(PopupType::Rate);
    Run(1);
    ButtonIn(popup->Owner(), "rate_ok")->SimulateClick();
    Run(1);
    EXPECT_FALSE(GUIPopupManager::Instance()->ActivePopup());
}

// It comes after its scene, again and again, until it has been followed once.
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

TEST_F(SmallPopups, AVideoIsSeenInFrontOfThePopupThatOffersIt)
{
    const GUIPopup* popup = GUIPopupManager::Instance()->ShowPopup(PopupType::SuperGift);
    Run(1);
    AdvertisingManager::Instance()->ShowVideo([](bool) {});
    Run(1);
    const auto* video = GUIScreenManager::Instance()->Owner()->GetInChildren<RewardVideoPanel>();
    ASSERT_TRUE(video);
    for (const Renderer* part : video->Owner()->GetAllInChildren<Renderer>(true))
        ASSERT_GT(part->sortingOrder, popup->MaxOrderInLayer()) << part->Owner()->Name();
}
