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

// Offers of the main menu. Only TryNew, Gift, FreeChest and SuperGift are ever made; the other numbers are taken.
ENUM(ProposalMenuType, None = 0, TryNew = 1, BuyPack = 2, VipPack = 3, FreeCoins = 4, Gift = 5, NextChest = 7,
     Upgrade = 8, FreeChest = 9, ChampionPack = 10, SuperGift = 11)

ENUM(ProposalResultType, None = 0, Rate = 1, Video = 2, Chest = 3) // what the result screen offers

// Offers: one in the main menu, one after a match, and those that help during one.
class ProposalManager : public SingletonComponent<ProposalManager>
{
public:
    static inline Event<> OnProposalsChanged; // the menu shows the new offer
    static inline Event<> OnFreeChestTaken;   // the menu goes on to the roulette

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;

    static void OpenDailyOffers(); // the super gift, the free spin and the faster chest, as if a day had passed

    // ---- In the menu ----
    void GenerateProposalMenu(bool needUpdateMenuProposals); // chooses the offer
    ProposalMenuType CurrentProposalMenu() const { return currentProposalMenu; }
    // Carries the current offer out, or the given one. The cell that was tapped may be none.
    void GetProposalMenu(GUIProposalMenu* currentProposal, ProposalMenuType forcedType);
    void OfferTry(ShopItemCharacter* character); // lends this one for a video, whoever is next by then
    bool ProposalMenuConditionByType(ProposalMenuType type);
    bool IsTryCharacterAvailable() const;
    bool IsGiftAvailable() const;
    bool IsSuperGiftAvailable(); // also begins a new day of it
    bool IsFreeChestAvailable() const;
    ShopItemCharacter* TryCharacter() const { return tryCharacter; } // of the next offer to try somebody
    ShopItemCharacter* GiftCharacter() const;                       // whom the menu gives on arrival, or none

    // The free chest. Each one takes longer to come than the last.
    GUITimer& FreeChestTimer() { return freeChestTimer; }
    bool TakeFreeChest(); // once its time has come; it then waits in RouletteManager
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

    // Packs that are offered for a time. None is at present, and no offer starts by itself.
    static bool IsProposalWithTimer(ProposalMenuType type);
    bool IsPackAvailable() const { return false; }
    bool IsUpgradeAvailable() const { return false; }
    bool IsChampionPackAvailable() const { return false; }
    bool IsVipPackAvailable() const { return false; }
    bool IsForcedPack() const { return false; }
    bool IsForcedPackAvailable = false;     // a match was counted in this run
    bool IsNeedShowForcedTimerPopup = true; // until the player arrives in the menu and gets no gift there
    ProposalMenuType LastProposalWithTimerType() const; // the one that runs
    void SetLastProposalWithTimerType(ProposalMenuType type);
    void UpgradePackWasBought(); // ends it
    GUITimer& ProposalTimer() { return proposalTimer; }
    ShopItemPack* BuyPack() const { return buyPack; }
    void SetBuyPack(ShopItemPack* pack);
    bool IsShowingForcedPack = false; // its popup has come by itself, and says no time
    int64_t LastPack() const;         // when one was taken
    void SetLastPack(int64_t date);
    int64_t LastUpgrade() const; // and when these were shown
    void SetLastUpgrade(int64_t date);
    int64_t LastChampionPack() const;
    void SetLastChampionPack(int64_t date);

    // The super gift: three rewards a day
    int32_t SuperGiftNumber() const; // so many were taken
    void SetSuperGiftNumber(int32_t number);
    void PaySuperGift(bool isRewardOnCoins, int32_t reward); // after its video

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
    void GetProposalResult(Action<bool> callback); // carries it out
    ProposalResultType CurrentProposalResult() const { return currentProposalResult; }
    void SetCurrentProposalResult(ProposalResultType type) { currentProposalResult = type; }
    bool IsEpicChestResultAvalaible() const;
    bool IsBuyCharacterAvalaible() const; // the last match was played with a character who is only lent
    ShopItemCharacter* BuyCharacter() const { return buyCharacter; }
    void ResetBuyCharacter();
    void ShowVideoForSaveTournametResult(Action<bool> callback);
    int32_t GemsForSaveTournamentPrice() const { return gemsForSaveTournamentPrice; }
    bool AreRouletteCharactersAvailable() const;

    // ---- During a match: each once ----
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
    // How surely the computer hits after the player took another life, and for how many shots
    float MinProbabilityAfterMoreLife() const { return minProbabilityAfterMoreLife; }
    float MaxProbabilityAfterMoreLife() const { return maxProbabilityAfterMoreLife; }
    int32_t ShotsCountAfterMoreLifeWithIndividualHitting() const
    {
        return shotsCountAfterMoreLifeWithIndividualHitting;
    }

    // ---- Advertisements and what greets the player ----
    void ShowInterstitialResult();
    bool IsInterstitialResultAvalaible() const;
    void ShowInterstitialMenu(bool isAfterSettingsScreen); // or after the achievements
    bool IsInterstitialMenuAvalaible() const;
    void ShowInterstitialMenuAfterRoulette() {} // none comes there
    void ShowInterstitialCrosspromo(bool isForcedSHowing);
    bool IsPromoFetcherAvalaible() const { return false; } // no post is promoted at present
    bool IsNeedShowInvitePopup = true; // until the start has shown the invitation, or gone without it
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

    // The menu's offers: matches and minutes are waits
    std::vector<ProposalMenuType> proposalsMenuPriority;
    int32_t minMatchesForTryCharacter = 0, minutesBetweenTryCharacter = 0, matchesBetweenTryCharacter = 0,
            matchesBetweenGeneratedTryCharacter = 0;
    int32_t minMatchesForFreeChest = 0;
    std::vector<int32_t> freeChestTimerDurations; // seconds after the first one, the second...
    float freeChestJumpDelay = 0;                 // seconds
    int32_t minMatchesForDailyGift = 0, secondsBeforeFirstGift = 0, minMatchesForSuperGift = 0;
    CharacterNameType giftCharacter{};
    int32_t minMatchesForRouletteCharacters = 0;

    // Prices and amounts during a match
    int32_t priceMoreAmmoInGems = 0, missesRemovedOnCoins = 2, missesRemovedOnVideo = 3;
    int32_t priceMoreTimeInGems = 0, secondsMoreTime = 0;
    int32_t priceMoreLifeInGems = 0, percentMoreLife = 0;
    int32_t priceMoreLifeTournamentInGems = 0, percentMoreLifeTournament = 0;
    int32_t shotsCountAfterMoreLifeWithIndividualHitting = 0;
    float minProbabilityAfterMoreLife = 0, maxProbabilityAfterMoreLife = 0;
    int32_t priceForSecondFatalityChanseInGems = 0, gemsForSaveTournamentPrice = 0;

    // Advertisements
    int32_t minMatchesForInterstitial = 0, countCloseSettingsScreen = 0, countCloseAchievementsScreen = 0;
    int32_t minMatchesForSpecialEvents = 5; // promotions on return from the background
    float delayForForcedCrossPromo = 10;     // seconds in the background
    float chanseForShowInviteProposal = 0.5f;

    ProposalMenuType currentProposalMenu{};
    ProposalResultType currentProposalResult{};
    Ref<ShopItemCharacter> tryCharacter, buyCharacter; // who may be tried next, and who is lent now
    GUITimer freeChestTimer, proposalTimer;
    Ref<ShopItemPack> buyPack;
    bool isAvalaibleMoreAmmo = false, isAvalaibleMoreTime = false, isAvalaibleMoreLife = false,
         isAvalaibleSecondFatalityChanse = false;
    int64_t enteredBackgroundDate = 0;

    REFLECT_IN_SOURCE(ProposalManager)
};
