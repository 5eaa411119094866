#pragma once

#include "progression/ShopItem.h"
#include "progression/VideoChain.h"

enum class CharacterNameType : int32_t;

struct ShopItemCharacterInfo
{
    CharacterNameType characterNameType{};
    std::string localizedName, localizedDescription,
        localizedWeaponDescription; // text keys, derived from the character's name

    REFLECT(ShopItemCharacterInfo, characterNameType, localizedName, localizedDescription, localizedWeaponDescription)
};

// An upgraded variant of a character, bought with gems. If upgradeLevel is 0, there is no upgrade.
struct UpgradeInfo
{
    int32_t upgradeLevel = 0;
    CharacterNameType characterNameType{};
    int32_t priceGems = 0;

    REFLECT(UpgradeInfo, upgradeLevel, characterNameType, priceGems)
};

// How a character is unlocked by watching videos. Times in seconds.
struct LockedByAdsInfo
{
    bool isLockedByAds = false;
    int32_t totalAdsCount = 0;
    int32_t adsChainLenght = 0; // videos that can be watched in a row before a wait
    int32_t timeBetweenFirstAndLastChainItem = 0;
    int32_t waitingTime = 0;

    REFLECT(LockedByAdsInfo, isLockedByAds, totalAdsCount, adsChainLenght, timeBetweenFirstAndLastChainItem,
            waitingTime)
};

// A character with its variants: the original first, then one for each upgrade.
class ShopItemCharacter : public ShopItem
{
public:
    const std::vector<ShopItemCharacterInfo>& Infos() const { return infos; }
    CharacterNameType BaseNameType() const { return infos.front().characterNameType; }
    CharacterNameType CurrentNameType() const; // the variant used in matches, which depends on the upgrades
    std::string GetCharacterID() const;        // for telemetry

    // Whether the player can use the character, and how to obtain it
    bool Availible() const { return Bought() || defaultCharacter || isTryCharacter; }
    bool CanBuyInShop() const; // also true if it can only be won in a chest
    bool BuyForCoins();        // pays for it and unlocks it; false if that isn't possible
    void OpenCharacter(bool isPurchasedCharacter, bool isSavingCharacter, bool bulkOpen);
    void PurchaseComplete() override;
    void AsCoins(int32_t coins); // makes it an ordinary character with this price
    bool IsTry() const { return isTryCharacter; } // lent for a match
    void SetIsTry(bool value) { isTryCharacter = value; }

    bool DefaultCharacter() const { return defaultCharacter; } // every player has it from the start
    int32_t PriceCoins() const { return priceCoins; }
    std::string PriceCoinsString() const { return std::to_string(priceCoins); }
    bool IsPremium() const { return isPremium; } // won in chests, not sold for coins
    bool IsWithoutRoulette() const { return isWithoutRoulette; }
    bool IsDailySpecialGift() const { return isDailySpecialGift; }
    bool IsVideoSpecialGift() const { return isVideoSpecialGift; }
    bool IsMultiplayerWinsGift() const { return isMultiplayerWinsGift; }
    void SetIsMultiplayerWinsGift(bool value) { isMultiplayerWinsGift = value; }
    bool IsLegendaryTournamentReward() const { return isLegendaryTournamentReward; }
    bool IsInviteReward() const { return isInviteReward; }
    bool IsEventGift() const { return isEventGift; }
    bool IsUnavailableInShop() const { return isUnavailableInShop; }
    const ::LockedByAdsInfo& LockedByAdsInfo() const { return lockedByAdsInfo; }
    VideoChain Videos() const; // the videos watched to unlock it

    // Locked until a date
    bool IsLockedByTimer() const { return isLockedByTimer; }
    bool IsTimeEnded() const;
    void SetIsTimeEnded(bool value); // false is ignored: a lock that has ended doesn't come back

    // Upgrades
    int32_t UpgradeLevel() const;
    void SetUpgradeLevel(int32_t level); // ignored if there is no such level
    void UpgradeCharacterLevel(int32_t levelAddition) { SetUpgradeLevel(UpgradeLevel() + levelAddition); }
    void ClearCharacterLevel();
    bool BuyUpgrade(); // pays for the next upgrade and applies it; false if there is none or the gems don't suffice
    bool IsUpgradeAvailable() const { return NextLevelCharacterUpgradeInfo().upgradeLevel != 0; }
    UpgradeInfo GetUpgradeInfo(int32_t level) const;
    UpgradeInfo CharacterUpgradeInfo() const { return GetUpgradeInfo(UpgradeLevel()); }
    UpgradeInfo NextLevelCharacterUpgradeInfo() const { return GetUpgradeInfo(UpgradeLevel() + 1); }

private:
    friend class ShopManager;
    void NameTexts(); // sets the text keys of all variants

    std::vector<ShopItemCharacterInfo> infos;
    bool defaultCharacter = false;
    int32_t priceCoins = 500;
    bool isPremium = false, isWithoutRoulette = false;
    bool isDailySpecialGift = false, isVideoSpecialGift = false, isMultiplayerWinsGift = false;
    bool isLegendaryTournamentReward = false, isInviteReward = false, isEventGift = false;
    bool isUnavailableInShop = false, isLockedByTimer = false;
    ::LockedByAdsInfo lockedByAdsInfo;
    std::vector<UpgradeInfo> upgradeInfo;

    bool isTryCharacter = false;

    REFLECT(ShopItemCharacter, infos, defaultCharacter, priceCoins, isPremium, isDailySpecialGift, isVideoSpecialGift,
            isWithoutRoulette, isMultiplayerWinsGift, isLegendaryTournamentReward, isInviteReward, isUnavailableInShop,
            isEventGift, isLockedByTimer, lockedByAdsInfo, upgradeInfo)
};
