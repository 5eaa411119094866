#pragma once

#include "core/GUITimer.h"
#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Event.h"
#include "engine/Routine.h"

enum class CharacterNameType : int32_t;
class GUIProposalMenu;
class ShopItemCharacter;
class ShopItemPack;

// Offers in the main menu. At present, only TryNew, Gift, FreeChest and SuperGift are offered.
ENUM(ProposalMenuType, None = 0, TryNew = 1, BuyPack = 2, VipPack = 3, FreeCoins = 4, Gift = 5, NextChest = 7,
     Upgrade = 8, FreeChest = 9, ChampionPack = 10, SuperGift = 11)

ENUM(ProposalResultType, None = 0, Rate = 1, Video = 2, Chest = 3) // what the result screen offers

// Chooses and carries out offers: one in the main menu, one after a match, and help during a match.
class ProposalManager : public SingletonComponent<ProposalManager>
{
public:
    static inline Event<> OnProposalsChanged; // tells the menu to show the new offer
    static inline Event<> OnFreeChestTaken;   // tells the menu to go on to the roulette

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;

    // Makes daily offers such as the super gift available again.
    static void OpenDailyOffers();

    // ---- In the menu ----
    void GenerateProposalMenu(bool needUpdateMenuProposals); // chooses the offer
    ProposalMenuType CurrentProposalMenu() const { return currentProposalMenu; }
    // Carries out the offer `forcedType`; None: the current one. `currentProposal` is the menu's cell that was tapped,
    // or null.
    void GetProposalMenu(GUIProposalMenu* currentProposal, ProposalMenuType forcedType);
    void OfferTry(ShopItemCharacter* character); // lends the character if the player watches a video
    bool ProposalMenuConditionByType(ProposalMenuType type);
    bool IsTryCharacterAvailable() const;
    bool IsGiftAvailable() const;
    bool IsSuperGiftAvailable(); // also resets SuperGiftNumber after a day
    bool IsFreeChestAvailable() const;
    ShopItemCharacter* TryCharacter() const { return tryCharacter; } // the character that TryNew offers
    ShopItemCharacter* GiftCharacter() const; // given in the menu after the first match; may be null

    // The free chest. The wait gets longer from chest to chest, up to a limit.
    GUITimer& FreeChestTimer() { return freeChestTimer; }
    bool TakeFreeChest(); // adds a due chest to RouletteManager; false if none is due
    void InitializeFreeChestTimer();
    bool IsFreeChestSkipAvailable() const; // once a day, for a video
    void SkipFreeChestTimer();
    int64_t LastFreeChestAccelerator() const;
    void SetLastFreeChestAccelerator(int64_t date);
    int64_t LastFreeChestTimerStart() const;
    void SetLastFreeChestTimerStart(int64_t date);
    float FreeChestJumpDelay() const { return freeChestJumpDelay; }
    int32_t MinMatchesForFreeChest() const { return minMatchesForFreeChest; }
    int32_t SecondsBeforeFirstGift() const { return secondsBeforeFirstGift; }

    // Packs that are offered for a limited time. At present none is offered.
    static bool IsProposalWithTimer(ProposalMenuType type);
    bool IsPackAvailable() const { return false; }
    bool IsUpgradeAvailable() const { return false; }
    bool IsChampionPackAvailable() const { return false; }
    bool IsVipPackAvailable() const { return false; }
    bool IsForcedPack() const { return false; }
    bool IsForcedPackAvailable = false; // set after a match
    bool IsNeedShowForcedTimerPopup = true; // false once the menu has opened without giving a character
    ProposalMenuType LastProposalWithTimerType() const; // the offer whose timer runs
    void SetLastProposalWithTimerType(ProposalMenuType type);
    void UpgradePackWasBought(); // ends the offer whose timer runs
    GUITimer& ProposalTimer() { return proposalTimer; }
    ShopItemPack* BuyPack() const { return buyPack; }
    void SetBuyPack(ShopItemPack* pack);
    bool IsShowingForcedPack = false; // a pack's popup was opened by the game, without a countdown
    int64_t LastPack() const; // when a pack was last taken
    void SetLastPack(int64_t date);
    int64_t LastUpgrade() const; // when an upgrade pack was last shown
    void SetLastUpgrade(int64_t date);
    int64_t LastChampionPack() const;
    void SetLastChampionPack(int64_t date);

    // The super gift: three rewards a day
    int32_t SuperGiftNumber() const; // how many of the three were taken
    void SetSuperGiftNumber(int32_t number);
    void PaySuperGift(bool isRewardOnCoins, int32_t reward); // called after the reward's video

    int64_t LastTryCharacter() const;
    void SetLastTryCharacter(int64_t date);
    int32_t LastTryCharacterMatches() const;
    void SetLastTryCharacterMatches(int32_t matches);
    int32_t LastTryCharacterGeneratedMatches() const;
    void SetLastTryCharacterGeneratedMatches(int32_t matches);
    std::string LastTryCharacterID() const;
    std::string LastButOneTryCharacterID() const;

    // ---- After a match ----
    void GenerateProposalResult();
    void GetProposalResult(Action<bool> callback); // carries out the offer; callback(true) if the chest opens
    ProposalResultType CurrentProposalResult() const { return currentProposalResult; }
    void SetCurrentProposalResult(ProposalResultType type) { currentProposalResult = type; }
    bool IsEpicChestResultAvalaible() const;
    bool IsBuyCharacterAvalaible() const; // the last match was played with the lent character
    ShopItemCharacter* BuyCharacter() const { return buyCharacter; }
    void ResetBuyCharacter();
    void ShowVideoForSaveTournametResult(Action<bool> callback);
    int32_t GemsForSaveTournamentPrice() const { return gemsForSaveTournamentPrice; }
    bool AreRouletteCharactersAvailable() const;

    // ---- During a match: each offer once ----
    bool IsAvalaibleMoreAmmo() const { return isAvalaibleMoreAmmo; }
    bool IsAvalaibleMoreTime() const { return isAvalaibleMoreTime; }
    bool IsAvalaibleMoreLife() const;
    bool IsAvalaibleSecondFatalityChance() const;
    void SetIsAvalaibleMoreAmmo(bool value) { isAvalaibleMoreAmmo = value; }
    void SetIsAvalaibleMoreTime(bool value) { isAvalaibleMoreTime = value; }
    void SetIsAvalaibleMoreLife(bool value) { isAvalaibleMoreLife = value; }
    void SetIsAvalaibleSecondFatalityChance(bool value) { isAvalaibleSecondFatalityChanse = value; }
    int32_t PriceMoreAmmoInGems() const { return priceMoreAmmoInGems; }
    int32_t MissesRemovedOnCoins() const { return missesRemovedOnCoins; }
    int32_t MissesRemovedOnVideo() const { return missesRemovedOnVideo; }
    int32_t PriceMoreTimeInGems() const { return priceMoreTimeInGems; }
    int32_t SecondsMoreTime() const { return secondsMoreTime; }
    int32_t PriceMoreLifeInGems() const { return priceMoreLifeInGems; }
    int32_t PercentMoreLife() const { return percentMoreLife; }
    int32_t PriceMoreLifeTournamentInGems() const { return priceMoreLifeTournamentInGems; }
    int32_t PercentMoreLifeTournament() const { return percentMoreLifeTournament; }
    int32_t PriceForSecondFatalityChanseInGems() const { return priceForSecondFatalityChanseInGems; }
    // After the player was revived, the computer aims worse for some shots. hitting.json explains the probabilities.
    float MinProbabilityAfterMoreLife() const { return minProbabilityAfterMoreLife; }
    float MaxProbabilityAfterMoreLife() const { return maxProbabilityAfterMoreLife; }
    int32_t ShotsCountAfterMoreLifeWithIndividualHitting() const
    {
        return shotsCountAfterMoreLifeWithIndividualHitting;
    }

    // ---- Advertisements, and popups at the start ----
    void ShowInterstitialResult();
    bool IsInterstitialResultAvalaible() const;
    void ShowInterstitialMenu(bool isAfterSettingsScreen); // false: after the achievements screen
    bool IsInterstitialMenuAvalaible() const;
    void ShowInterstitialMenuAfterRoulette() {} // none is shown after the roulette
    void ShowInterstitialCrosspromo(bool isForcedSHowing);
    bool IsPromoFetcherAvalaible() const { return false; } // nothing is promoted at present
    bool IsNeedShowInvitePopup = true; // false once the popup was shown or skipped
    int32_t CountCloseSettingsScreen = 0, CountCloseAchievementsScreen = 0;
    bool IsCrossPromoShowing = false;

private:
    void GameManager_OnGameStart() { SetMatchOffers(true); }
    void GameManager_OnGameStop() { SetMatchOffers(false); }
    void SetMatchOffers(bool areAvailable);
    void TapToStartScreen_OnLoaderRemoved();
    bool OfferInvitation();
    Routine ShowInvitation();
    void Background_OnEntered(bool hasEntered);
    void Interstitial_OnShow(bool isShown) { IsCrossPromoShowing = isShown; }
    void Interstitial_OnFinish() { IsCrossPromoShowing = false; }
    void CustomGUI_OnDebugGUI();

    void ChooseTryCharacter();
    ProposalMenuType ChosenMenuProposal();
    void LendTryCharacter(ShopItemCharacter* character);
    void TakeKey(bool isEarned);

    // Offers in the menu. Matches and minutes say how long to wait before an offer.
    std::vector<ProposalMenuType> proposalsMenuPriority;
    int32_t minMatchesForTryCharacter = 0, minutesBetweenTryCharacter = 0, matchesBetweenTryCharacter = 0,
            matchesBetweenGeneratedTryCharacter = 0;
    int32_t minMatchesForFreeChest = 0;
    std::vector<int32_t> freeChestTimerDurations; // seconds to wait after the first chest, the second...
    float freeChestJumpDelay = 0; // seconds
    int32_t minMatchesForDailyGift = 0, secondsBeforeFirstGift = 0, minMatchesForSuperGift = 0;
    CharacterNameType giftCharacter{};
    int32_t minMatchesForRouletteCharacters = 0;

    // Prices and amounts of the offers during and after a match
    int32_t priceMoreAmmoInGems = 0, missesRemovedOnCoins = 2, missesRemovedOnVideo = 3;
    int32_t priceMoreTimeInGems = 0, secondsMoreTime = 0;
    int32_t priceMoreLifeInGems = 0, percentMoreLife = 0;
    int32_t priceMoreLifeTournamentInGems = 0, percentMoreLifeTournament = 0;
    int32_t shotsCountAfterMoreLifeWithIndividualHitting = 0;
    float minProbabilityAfterMoreLife = 0, maxProbabilityAfterMoreLife = 0;
    int32_t priceForSecondFatalityChanseInGems = 0, gemsForSaveTournamentPrice = 0;

    // Advertisements and invitations
    int32_t minMatchesForInterstitial = 0, countCloseSettingsScreen = 0, countCloseAchievementsScreen = 0;
    int32_t minMatchesForSpecialEvents = 5; // for promotions on return from the background
    float delayForForcedCrossPromo = 10; // seconds in the background
    float chanseForShowInviteProposal = 0.5f;

    ProposalMenuType currentProposalMenu{};
    ProposalResultType currentProposalResult{};
    Ref<ShopItemCharacter> tryCharacter, buyCharacter; // the character that TryNew offers, and the one lent now
    GUITimer freeChestTimer, proposalTimer;
    Ref<ShopItemPack> buyPack;
    bool isAvalaibleMoreAmmo = false, isAvalaibleMoreTime = false, isAvalaibleMoreLife = false,
         isAvalaibleSecondFatalityChanse = false;
    int64_t enteredBackgroundDate = 0;

    REFLECT_IN_SOURCE(ProposalManager)
};
