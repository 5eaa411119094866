#pragma once

#include "core/CustomPlayerPrefs.h"
#include "core/SingletonComponent.h"
#include "engine/Event.h"

enum class TutorialType : int32_t;
enum class WeaponType : int32_t;
class Character;
class MenuScreenScrollView;
class ShopItemCharacter;
class TouchInfo;
class Tutorial;
class WeaponGeneral;

// Decides when the game teaches: the first match of a mode, the first throw of a weapon that can do more than fly,
// hints for whoever hesitates or never taps, and in the menu a hand that points at what the player can afford. What has
// been learned is stored, and never forgotten.
class TutorialManager : public SingletonComponent<TutorialManager>
{
public:
    static inline Event<> OnTutorialMatchesEnded; // once in a run of the program
    static inline bool AreLessonsOn = true; // off for tests and tools, whose player knows it all
    static inline bool AreFirstMatchesSkipped = false; // for who has come to play with somebody, and finds the menu

    TutorialManager();

    void OnEnable() override;
    void OnFirstFrame() override;

    // ---- The first match of a mode ----
    // Until somebody is hit, an apple or a bird is hit.
    bool IsVSCompTutorialFinished() const { return vsComputer.IsFinished(); }
    bool IsVSHumanTutorialFinished() const { return CustomPlayerPrefs::GetBool(vsHumanKey); }
    bool IsAppleGameTutorialFinished() const { return appleGame.IsFinished(); }
    bool IsBirdsGameTutorialFinished() const { return birdsGame.IsFinished(); }
    void SetIsVSCompTutorialFinished(bool value) { vsComputer.SetIsFinished(value); }
    void SetIsVSHumanTutorialFinished(bool value);
    void SetIsAppleGameTutorialFinished(bool value) { appleGame.SetIsFinished(value); }
    void SetIsBirdsGameTutorialFinished(bool value) { birdsGame.SetIsFinished(value); }
    bool IsVSCompTutorialInProgress() const { return vsComputer.isInProgress; }
    bool IsAppleGameTutorialInProgress() const { return appleGame.isInProgress; }
    bool IsBirdsGameTutorialInProgress() const { return birdsGame.isInProgress; }
    void SetIsVSCompTutorialInProgress(bool value);
    void SetIsAppleGameTutorialInProgress(bool value);
    void SetIsBirdsGameTutorialInProgress(bool value);
    void ForceTutorialDone(); // a player who has learned it elsewhere

    // Asked when a turn ends: during the first lesson, and one turn longer, the computer doesn't get any.
    bool IsSwitchCharacterEnable();
    WeaponType TutorialWeaponDuel() const { return tutorialWeaponDuel; }
    WeaponType TutorialWeaponApple() const { return tutorialWeaponApple; }
    WeaponType TutorialWeaponBirds() const { return tutorialWeaponBirds; }

    // ---- Weapons ----
    const std::vector<TutorialType>& UnlockedActivations() const { return unlockedActivations; } // lessons seen
    void LoadUnlockedActivations();
    void AddWeaponActivation(TutorialType type);
    void ShowFirstTutorialAnimation(TutorialType type); // of a weapon that a player of this device now holds
    void ShowTutorialAnimation(TutorialType type, bool isCloseButtonImmediately); // pauses the game until it is closed

    // ---- Hints ----
    void UpdateTutorialManager(float deltaTime); // each step of a match
    void WeaponShoot();
    void WeaponWasActivated(WeaponGeneral* weapon); // by a tap
    void WeaponWasDisabled(WeaponGeneral* weapon); // its flight is over

    // ---- How far the player is ----
    bool IsTutorialMatchesEnded(); // then there is a menu, and offers
    bool WereTutorialMatchesPlayed() const; // and not skipped
    bool IsFreeChestsEnded() const; // then keys
    int32_t WinsToDisableEasyMatches() const { return winsToDisableEasyMatches; }
    int32_t MatchesWithLowHealthEnemies() const { return matchesWithLowHealthEnemies; }
    float LowHealthEnemiesCoeff() const { return lowHealthEnemiesCoeff; }

    // ---- The menu's pointer ----
    // To a fighter to buy or to upgrade: first to its head in the strip, and once that is selected to the button.
    ShopItemCharacter* LoadBuyCharacterOnCoinsTutorial(MenuScreenScrollView* carousel); // none: nothing to point at
    void StopBuyCharacterOnCoinsTutorial();
    void SetCharacterSelectedIndex(int32_t index) { SetIsTutorialCharacterSelected(index == tutorialCharacterIndex); }
    bool IsTutorialCharacterSelected() const { return isTutorialCharacterSelected; }
    void SetIsTutorialCharacterSelected(bool value);
    bool ShouldCoinsSpendReminderLoad() const; // after the first purchase: by matches in which nothing was bought
    int32_t MatchesForCoinsReminder() const { return CustomPlayerPrefs::GetInt("matches_for_coins_reminder"); }
    void SetMatchesForCoinsReminder(int32_t matches);
    bool WasCharacterBoughtOnCoins() const { return CustomPlayerPrefs::GetBool(boughtKey); }
    void SetWasCharacterBoughtOnCoins(bool value);
    bool WasCharacterUpgradedOnGems() const { return CustomPlayerPrefs::GetBool(upgradedKey); }
    void SetWasCharacterUpgradedOnGems(bool value);
    ShopItemCharacter* AvailableCharacterWithMaxUpgradePrice(); // the dearest upgrade that the gems pay
    ShopItemCharacter* CharacterWithMinUpgradePrice(); // whatever the gems
    int32_t GemsTutorialCharacterIndex = 0; // of the former in the catalogue
    void RefreshTutorial(); // something was bought or unlocked

    Tutorial* CachedTutorial(); // of the running match; none outside

private:
    static constexpr const char *vsHumanKey = "is_vs_human_tutorial_finished",
                                *boughtKey = "was_character_bought_on_coins",
                                *upgradedKey = "was_character_upgraded_on_gems";

    struct ModeLesson
    {
        const char* key;
        bool isInProgress = false; // may outlast its match

        bool IsFinished() const { return CustomPlayerPrefs::GetBool(key); }
        void SetIsFinished(bool value);
    };
    bool SetIsInProgress(ModeLesson& lesson, bool value); // false if that changes nothing
    void Congratulate();

    bool IsSeen(TutorialType type) const;
    void StoreUnlockedActivations();
    void ShowHint(TutorialType type);
    void ShowHintAfterShots(int32_t& shots, const Character* shooter);
    int32_t* ShotsOfPlayer(); // the counter of the side that has the turn; none for a computer

    void GameManager_OnGameStart();
    void Level_OnPlayerChanged(int32_t player);
    void TouchManager_OnTouch(TouchInfo*) { playerInactivityTime = 0; }
    void Tutorial_OnTutorialWillClose();

    ShopItemCharacter* FindCharacterToBuy(int32_t& index) const;
    bool IsPointing() const;
    void CreatePointers(int32_t index, const ShopItemCharacter& character, MenuScreenScrollView* carousel);
    void StatisticsManager_OnCoinsChanged(int32_t coins);
    void StatisticsManager_OnGemsChanged(int32_t gems);

    // Template values
    int32_t hintDelayByNoActivationShoot = 3; // throws without a tap
    float hintDelayByInactivity = 30; // seconds
    WeaponType tutorialWeaponDuel, tutorialWeaponApple, tutorialWeaponBirds; // an arrow
    int32_t winsToDisableEasyMatches = 0;
    int32_t matchesWithLowHealthEnemies = 0;
    float lowHealthEnemiesCoeff = 1;
    int32_t tutorialMatchesCount = 2, freeChestsCount = 3;
    int32_t matchesForFirstReminder = 1, matchesForRepeatReminder = 1;

    ModeLesson vsComputer{"is_vs_comp_tutorial_finished"}, appleGame{"is_apple_game_tutorial_finished"},
        birdsGame{"is_birds_game_tutorial_finished"};
    bool isAimingTutorialNeed = false; // the next weapon shows its lesson even if that was seen
    int32_t turnsForShootingAfterTutorial = 0;
    std::vector<TutorialType> unlockedActivations;
    TutorialType curTutorialType{};
    bool wasWeaponActivated = false; // in this turn
    bool isShotUncounted = false; // a weapon may say more than once that its flight is over, also in a later turn
    int32_t firstPlayerShotsWithoutActivation = 0, secondPlayerShotsWithoutActivation = 0;
    float playerInactivityTime = 0; // seconds
    bool isTutorialMatchesEndedEventSended = false;
    Ref<Tutorial> cachedTutorial;

    std::vector<Ref<SceneObject>> tutorialCharacterIcon, tutorialCoinsButton; // pointers
    int32_t tutorialCharacterIndex = -1;
    bool isTutorialCharacterSelected = false, isGemsTutorial = false;
    Ref<ShopItemCharacter> availablecharacterWithMaxUpgradePrice, characterWithMinUpgradePrice;

    REFLECT_IN_SOURCE(TutorialManager)
};
