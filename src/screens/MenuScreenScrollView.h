#pragma once

#include "engine/Event.h"
#include "engine/Routine.h"
#include "meta_ui/GUICharacter.h"
#include "screens/MenuScreen.h"

class FlatSprite;
class FlatTextMesh;
class GUIButton;
class GUIRibbon;
class InterfaceParts;
class ProgressBar;
class ShopItemCharacter;
class ShopScrollView;

// What the selected fighter asks of the player, and so what lies below its details.
ENUM(BuyPanel, None, Play, PlayAndUpgrade, Coins, Roulette, OnlyInChests, Invite, Videos, WatchedVideos, OnlineWins,
     DailyGift, TournamentReward, Timer, OnTrial)

// Where the main menu's player chooses a fighter: a strip of heads of which one is in the middle, that fighter on its
// pedestal, what is known of it, and the button that plays, buys or unlocks it. It is a part of the menu, which drives
// it by its events.
class MenuScreenScrollView : public GUIControl, public AvatarScreen
{
public:
    static constexpr int32_t ARROW_CHARACTER_COUNT = 3;
    static constexpr size_t LOADED_CHARACTERS_SPRITE_COLLECTIONS_COUNT = 5;

    static inline Event<bool> OnCharactersInitialized;
    static inline Event<> OnDeleteMultiplayerChosenSprites;
    static inline Event<MenuPhase> OnSetPhase;
    static inline Event<CharacterNameType> OnWillChooseCharacter, OnDidChooseCharacter; // another one steps up

    // To the menu's template, in front of its background.
    static MenuScreenScrollView* AddTo(InterfaceParts& menu);
    static MenuScreenScrollView* InMenu(); // or none, while there is no menu

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnFrame() override;

    // Everything but the fighter on its pedestal, which stands on the menu's first page too.
    const std::vector<Ref<SceneObject>>& CharacterSelectionRoots() const { return characterSelectionRoots; }

    // ---- The strip ----
    void InitializeCharacters(bool isForced); // makes the heads, once or anew
    bool IsCharactersInitialized() const { return isCharactersInitialized; }
    void CheckBoughtCharacters();
    void UpdateScrollViewPosition(); // to the player's own fighter
    void ScrollView_OnContentPositionChange();
    int32_t SelectedIndex() const { return selectedIndex; }
    void SetSelectedIndex(int32_t index);
    ShopItemCharacter* SelectedItem() const; // none before there are heads
    void SetShouldBuyCharacterOnCoinsTutorialLoad(bool value);
    void SetShouldBuyCharacterOnGemsTutorialLoad(bool value);

    // ---- The selected fighter ----
    void UpdateCharacterCharacteristics();
    void UpdateBuyButtons();
    void CharacterRouletteOpen(); // its chest has been opened: another one costs something

    // ---- Choosing it ----
    void SetFirstCharacter();
    void SetSecondCharacter(); // whom the player meets

    // What lessons point at
    GUIButton* BuyCharacterOnCoinsButton() const { return buyCharacterOnCoinsButton; }
    GUIButton* UpgradeButton() const { return upgradeButton; }
    GUIButton* PlayButton() const { return playButton; }

private:
    void AddStage(InterfaceParts& menu);
    void AddDetails(InterfaceParts& page);
    void AddBuyPanels(InterfaceParts& page);
    void AddStrip(InterfaceParts& page);

    void ListenToMenu();
    void GoOn();

    // ---- The strip ----
    GUICharacter* SelectedFigure() const;
    void SetIsCharactersInitialized(bool value);
    void SelectOwnFighter();
    void AddHeads();
    float FullySeenWidth() const;
    CharacterNameType CharacterToShow();
    bool SelectWhomToBuy(); // false: nobody
    void LeftArrow_OnClick();
    void RightArrow_OnClick();

    // ---- The selected fighter ----
    Routine ShowAvatar(float delay);
    void KeepLoaded(CharacterNameType type, const GUICharacter* figure);
    BuyPanel BuyPanelOf(const ShopItemCharacter& item) const;
    static BuyPanel GiftPanelOf(const ShopItemCharacter& item);
    void ShowInfo(std::string_view icon, float iconScale, const std::string& header, const std::string& description);
    void ShowProgress(std::string_view icon, const std::string& key, int32_t count, int32_t target);
    void BuyCharacterOnCoins_OnClick();
    void BuyCharacterByInvite_OnClick();
    void BuyCharacterByAds_OnClick();
    void RouletteButton_OnClick();
    void UpgradeButton_OnClick();
    void FreeChestPopup_OnVideoWatched(bool isFreeChest);
    void UpgradeLevelPopup_OnUpgraded(ShopItemCharacter* upgraded);
    void PlayItemPurchasedEffect(const ShopItemCharacter& character);

    // ---- Choosing it ----
    void PlayButton_OnClick();
    Routine ChooseFirst();
    Routine ChooseSecond();
    void MarkFirstPlayersChoice(GUICharacter* chosen);
    void ChooseOnline();
    void MultiplayerManager_OnMatchCreated();
    CharacterNameType DrawOpponent(CharacterNameType player) const;
    void DeleteMultiplayerChosenSprites();

    void StatisticsManager_OnBalanceChanged(int32_t) { UpdateBuyButtons(); } // what can be paid

    // ---- The menu's events ----
    void MenuScreen_OnInitializeCharacters() { InitializeCharacters(false); }
    void MenuScreen_OnChangeCurrentPhase(MenuPhase phase) { currentPhase = phase; }
    void MenuScreen_OnCurrentTournamentDifficult(TournamentDifficultType difficulty);
    void MenuScreen_OnCharacterFirstSelection(bool value) { isCharacterFirstSelection = value; }
    void MenuScreen_OnSecondPlayerMustChoose(bool value) { secondPlayerMustChoose = value; }
    void MenuScreen_OnMultiplayerInvitationReceived(bool value) { multiplayerInvitationReceived = value; }
    void MenuScreen_OnCharacterChoosenCallback(std::function<void()> callback);
    void MenuScreen_OnPlayButtonEnable(bool value);
    void MenuScreen_OnStartSpecialIdleAnimations(bool isResetNeeded, bool isRandomNeeded);

    static constexpr float avatarScale = 1.28f;

    // Template values
    std::vector<Ref<SceneObject>> characterSelectionRoots;
    Ref<ShopScrollView> scrollView;
    Ref<ShopIcon> iconModel;
    Ref<SceneObject> avatarCell, avatarStage;
    Ref<GUIButton> leftArrowShop, rightArrowShop;
    Ref<GUIRibbon> characterName;
    Ref<FlatTextMesh> characterDescription, weaponName, weaponDescription;
    Ref<FlatSprite> weaponIcon;
    Ref<GUIButton> playButton, playButtonWithUpgrade, upgradeButton, buyCharacterOnCoinsButton, rouletteButton,
        buyCharacterByInviteButton, buyCharacterByAdsButton;
    Ref<SceneObject> infoPanel;
    Ref<FlatSprite> infoIcon;
    Ref<FlatTextMesh> infoHeader, infoDescription;
    Ref<ProgressBar> infoBar;
    float cellsInterval = 122, cellsOffset = 35; // units between heads, and more beside the one in the middle
    float inactiveScale = 0.685f;
    Curve scrollViewOffset = Curve::EaseInOut(); // from the middle to the next place: how far it is aside
    float chooseDelay = 0.5f; // seconds to enjoy a choice

    std::vector<Ref<ShopItemCharacter>> shopCharacters; // head by head
    std::vector<Ref<GUICharacter>> figures;             // as they look now
    int32_t selectedIndex = -1, lastSelectedIndex = -1; // the latter: whose fighter stands there
    bool isCharactersInitialized = false, isCharacterFirstSelection = true;
    Routine avatarRoutine;
    struct LoadedCharacter
    {
        CharacterNameType type;
        std::shared_ptr<SkeletonData> look;
    };
    std::vector<LoadedCharacter> charactersWithLoadedSpriteCollections; // the last ones shown

    MenuPhase currentPhase = MenuPhase::Mode;
    TournamentDifficultType currentTournamentDifficult{1};
    bool secondPlayerMustChoose = false, multiplayerInvitationReceived = false;
    std::function<void()> characterChoosenCallback;
    std::vector<Ref<SceneObject>> firstPlayerChoseSprites;
    bool hasShownCoinsLesson = false, hasShownGemsLesson = false;

    REFLECT(MenuScreenScrollView, characterSelectionRoots, scrollView, iconModel, avatarCell, avatarStage,
            leftArrowShop, rightArrowShop, characterName, characterDescription, weaponName, weaponDescription,
            weaponIcon, playButton, playButtonWithUpgrade, upgradeButton, buyCharacterOnCoinsButton, rouletteButton,
            buyCharacterByInviteButton, buyCharacterByAdsButton, infoPanel, infoIcon, infoHeader, infoDescription,
            infoBar, cellsInterval, cellsOffset, inactiveScale, scrollViewOffset, chooseDelay)
};
