#pragma once

#include "progression/ShopItem.h"
#include "progression/VideoChain.h"

enum class CharacterNameType : int32_t;

struct ShopItemCharacterInfo
{
    CharacterNameType characterNameType{};
    std::string localizedName, localizedDescription,
        localizedWeaponDescription; // keys of texts; they follow from the name

    REFLECT(ShopItemCharacterInfo, characterNameType, localizedName, localizedDescription, localizedWeaponDescription)
};

// A look that gems buy. Level 0 stands for one that doesn't exist.
struct UpgradeInfo
{
    int32_t upgradeLevel = 0;
    CharacterNameType characterNameType{};
    int32_t priceGems = 0;

    REFLECT(UpgradeInfo, upgradeLevel, characterNameType, priceGems)
};

// A character that videos unlock. Times in seconds.
struct LockedByAdsInfo
{
    bool isLockedByAds = false;
    int32_t totalAdsCount = 0;
    int32_t adsChainLenght = 0; // so many in a row, then a wait
    int32_t timeBetweenFirstAndLastChainItem = 0;
    int32_t waitingTime = 0;

    REFLECT(LockedByAdsInfo, isLockedByAds, totalAdsCount, adsChainLenght, timeBetweenFirstAndLastChainItem,
            waitingTime)
};

// A character in its variants: as it is at first, then one for each upgrade.
class ShopItemCharacter : public ShopItem
{
public:
    const std::vector<ShopItemCharacterInfo>& Infos() const { return infos; }
    CharacterNameType BaseNameType() const { return infos.front().characterNameType; }
    CharacterNameType CurrentNameType() const; // with its upgrades: who steps into a match
    std::string GetCharacterID() const;        // for reports

    // Who may use it, and how it is had
    bool Availible() const { return Bought() || defaultCharacter || isTryCharacter; }
    bool CanBuyInShop() const; // or win in a chest; false for gifts and rewards
    bool BuyForCoins();        // pays and opens it in one step; false if it isn't for sale or the coins don't suffice
    void OpenCharacter(bool isPurchasedCharacter, bool isSavingCharacter, bool bulkOpen);
    void PurchaseComplete() override;
    void AsCoins(int32_t coins); // an ordinary one from now on
    bool IsTry() const { return isTryCharacter; } // lent for a match
    void SetIsTry(bool value) { isTryCharacter = value; }

    bool DefaultCharacter() const { return defaultCharacter; } // everybody's from the start
    int32_t PriceCoins() const { return priceCoins; }
    std::string PriceCoinsString() const { return std::to_string(priceCoins); }
    bool IsPremium() const { return isPremium; } // from chests alone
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
    VideoChain Videos() const; // towards it, if it is locked by them

    // Locked until a date
    bool IsLockedByTimer() const { return isLockedByTimer; }
    bool IsTimeEnded() const;
    void SetIsTimeEnded(bool value); // once it has ended it stays so

    // Upgrades
    int32_t UpgradeLevel() const;
    void SetUpgradeLevel(int32_t level); // only one that exists
    void UpgradeCharacterLevel(int32_t levelAddition) { SetUpgradeLevel(UpgradeLevel() + levelAddition); }
    void ClearCharacterLevel();
    bool BuyUpgrade(); // the next one: pays and takes it in one step; false without one or without the gems
    bool IsUpgradeAvailable() const { return NextLevelCharacterUpgradeInfo().upgradeLevel != 0; }
    UpgradeInfo GetUpgradeInfo(int32_t level) const;
    UpgradeInfo CharacterUpgradeInfo() const { return GetUpgradeInfo(UpgradeLevel()); }
    UpgradeInfo NextLevelCharacterUpgradeInfo() const { return GetUpgradeInfo(UpgradeLevel() + 1); }

private:
    friend class ShopManager;
    void NameTexts(); // of all variants, after the characters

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
