#pragma once

#include "meta_ui/GUICharacter.h"
#include "ui/GUIButton.h"
#include "ui/GUIScreen.h"

class AchievementBanner;
class ColorQuad;
class FlatSprite;
class FlatTextMesh;
class GUIChest;
class GUIPopup;
class GUIRibbon;
class InterfaceParts;
enum class EffectType : int32_t;

ENUM(ButtonsAppearState, None = 0, KeyButton = 1, NextButton = 2)

// After a match: who has won and what it brought. A chest falls in and asks for its key; in the tournament there is its
// cup instead. From here it goes back to the menu, to the roulette, or on to the next opponent.
//
// What stands beside the winner is there twice, for wide and for upright views.
class ResultScreen : public GUIScreen, public AvatarScreen
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void Arrange(Vector2 viewSize) override;
    using GUIScreen::Show;
    // While the level still exists; onFinished ends it.
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void BackButtonPressed() override;

private:
    struct Places; // of one arrangement
    static void AddArrangement(InterfaceParts& ui, ResultScreen* screen, const Places& places);
    static void AddTournament(InterfaceParts& page, ResultScreen* screen, const Places& places);

    Routine LetMusicRise();

    // What is seen
    void ShowWinner();
    void SetFlags();
    void ShowFlag(const std::string& text, PartColour colour, bool isWon);
    void ShowTournament();
    void ShowOverCup(EffectType effect);
    void CountCoins(float seconds); // up to what the match has brought
    bool AreCoinsCounted() const;
    void ShowOffers(); // once the screen is there

    // The chest and its key
    void SpawnChests();
    void Chest_OnSpawnEnd();
    void SetButtonsState(ButtonsAppearState value);
    void InitializeProposal();
    void KeyButton_OnClick();
    void OpenChests();
    bool IsChestOpening() const;
    void BuyCharacterPopup_OnHide(GUIPopup* popup);

    // The ways out
    void NextButton_OnClick();
    void NextBattle_OnClick();
    void ClaimReward_OnClick();
    Routine FadeToRoulette();
    Routine LeaveWithReward();
    void SaveForVideoButton_OnClick();
    void ExitButton_OnClick();
    void LeavingPopup_OnHide(GUIPopup* popup);
    void CustomGUI_OnDebugGUI();

    // Template values
    std::vector<Ref<SceneObject>> arrangements; // wide, upright
    std::vector<Ref<SceneObject>> mainLayouter, tournamentLayouter, tournamentEndLayouter, tournamentBattleWinLayouter,
        tournamentLoseLayouter;
    std::vector<Ref<GUIButton>> nextButtons, keyButtons, claimRewardButton, nextBattleButton, exitButton,
        saveForVideoButton;
    std::vector<Ref<SceneObject>> savedWords; // say that the place in the tournament is kept
    std::vector<Ref<SceneObject>> coinsRewardRootCell, prizes;
    std::vector<Ref<FlatTextMesh>> coinsRewardLabel;
    std::vector<Ref<FlatSprite>> cupSprite;
    std::vector<Ref<GUIChest>> chests;
    Ref<GUIRibbon> flag;
    Ref<SceneObject> stars;
    Ref<Transform> avatarCell;
    Ref<AchievementBanner> achievements;
    Ref<ColorQuad> dusk, fade; // around the opening chest; all white, before the roulette
    float chestAndButtonsDelay = 2, tournamentEndDelay = 2, forcedMenuScreenDelay = 2; // seconds

    Ref<GUICharacter> avatar;
    bool firstWinner = true; // the player's side
    bool isTournamentWon = false, isTournamentProgressSaved = false;
    float untilCoins = 0; // seconds before they are counted
    float countedCoins = 0;
    ButtonsAppearState buttonsState = ButtonsAppearState::None;

    REFLECT(ResultScreen, arrangements, mainLayouter, tournamentLayouter, tournamentEndLayouter,
            tournamentBattleWinLayouter, tournamentLoseLayouter, nextButtons, keyButtons, claimRewardButton,
            nextBattleButton, exitButton, saveForVideoButton, savedWords, coinsRewardRootCell, prizes, coinsRewardLabel,
            cupSprite, chests, flag, stars, avatarCell, achievements, dusk, fade, chestAndButtonsDelay,
            tournamentEndDelay, forcedMenuScreenDelay)
};
