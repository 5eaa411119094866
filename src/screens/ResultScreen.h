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

// The screen after a match, with a fighter, the coins won, and a chest to open; in a tournament, with a cup instead of
// the chest. From here the player goes to the menu, the roulette or the next opponent.
//
// The parts beside the fighter exist twice, for wide and for upright views.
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
    // Called while the level still exists; onFinished ends it.
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void BackButtonPressed() override;

private:
    struct Places; // positions and sizes of the parts, for wide or for upright views
    static void AddArrangement(InterfaceParts& ui, ResultScreen* screen, const Places& places);
    static void AddTournament(InterfaceParts& page, ResultScreen* screen, const Places& places);

    Routine LetMusicRise();

    // The result
    void ShowWinner();
    void SetFlags();
    void ShowFlag(const std::string& text, PartColour colour, bool isWon);
    void ShowTournament();
    void ShowAtCup(EffectType effect);
    void CountCoins(float seconds); // raises the shown number up to the coins won
    bool AreCoinsCounted() const;
    void ShowOffers(); // called after the screen has appeared

    // The chest and its key
    void SpawnChests();
    void Chest_OnSpawnEnd();
    void SetButtonsState(ButtonsAppearState value);
    void InitializeProposal();
    void KeyButton_OnClick();
    void OpenChests();
    void BuyCharacterPopup_OnHide(GUIPopup* popup);

    // Leaving the screen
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
    std::vector<Ref<SceneObject>> arrangements; // for wide and for upright views
    std::vector<Ref<SceneObject>> mainLayouter, tournamentLayouter, tournamentEndLayouter, tournamentBattleWinLayouter,
        tournamentLoseLayouter;
    std::vector<Ref<GUIButton>> nextButtons, keyButtons, claimRewardButton, nextBattleButton, exitButton,
        saveForVideoButton;
    std::vector<Ref<SceneObject>> savedWords; // shown when the tournament's progress is saved
    std::vector<Ref<SceneObject>> coinsRewardRootCell, prizes;
    std::vector<Ref<FlatTextMesh>> coinsRewardLabel;
    std::vector<Ref<FlatSprite>> cupSprite;
    std::vector<Ref<GUIChest>> chests;
    Ref<GUIRibbon> flag;
    Ref<SceneObject> stars;
    Ref<Transform> avatarCell;
    Ref<AchievementBanner> achievements;
    Ref<ColorQuad> dusk, fade; // dusk: darkness around the opening chest; fade: white, before the roulette
    float chestAndButtonsDelay = 2, tournamentEndDelay = 2, forcedMenuScreenDelay = 2; // seconds

    Ref<GUICharacter> avatar;
    bool firstWinner = true; // whether the player has won; with two players on this device: player 1
    bool isTournamentWon = false, isTournamentProgressSaved = false;
    bool isChestOpening = false; // also while a resized window shows the other arrangement's chest
    float untilCoins = 0; // seconds before the coins are counted up
    float countedCoins = 0;
    ButtonsAppearState buttonsState = ButtonsAppearState::None;

    REFLECT(ResultScreen, arrangements, mainLayouter, tournamentLayouter, tournamentEndLayouter,
            tournamentBattleWinLayouter, tournamentLoseLayouter, nextButtons, keyButtons, claimRewardButton,
            nextBattleButton, exitButton, saveForVideoButton, savedWords, coinsRewardRootCell, prizes, coinsRewardLabel,
            cupSprite, chests, flag, stars, avatarCell, achievements, dusk, fade, chestAndButtonsDelay,
            tournamentEndDelay, forcedMenuScreenDelay)
};
