#pragma once

#include "progression/GUIBankItem.h"
#include "progression/ShopItem.h"
#include "progression/VideoChain.h"

// An amount of gems from the bank, or of coins in ShopItemCoins. Can be obtained any number of times.
class ShopItemGems : public ShopItem
{
public:
    int32_t RewardValue() const { return rewardValue; }
    virtual int32_t CreditedValue() const { return rewardValue; } // the amount credited, not counting benefitValue
    int32_t BenefitValue() const { return benefitValue; } // a bonus on top of rewardValue
    bool IsBestValue() const { return isBestValue; }
    bool IsMostPopular() const { return isMostPopular; }
    const GUIBankItem& GUIItem() const { return guiItem; }

    bool IsConsumable() const override { return true; }
    void PurchaseComplete() override;
    virtual void AddGems();

protected:
    int32_t rewardValue = 0, benefitValue = 0;
    bool isBestValue = false, isMostPopular = false;
    GUIBankItem guiItem;

    REFLECT(ShopItemGems, rewardValue, benefitValue, isBestValue, isMostPopular, guiItem)
};

class ShopItemCoins : public ShopItemGems
{
public:
    int32_t CreditedValue() const override;
    void AddGems() override; // adds coins instead of gems

    REFLECT(ShopItemCoins)
};

// When the player has to wait between videos for gems. Times in seconds.
struct FreeGemsAdsInfo
{
    int32_t adsChainLenght = 0;
    int32_t timeBetweenFirstAndLastChainItem = 0;
    int32_t waitingTime = 0;

    REFLECT(FreeGemsAdsInfo, adsChainLenght, timeBetweenFirstAndLastChainItem, waitingTime)
};

// Gems for each video watched.
class ShopItemGemForAds : public ShopItemGems
{
public:
    int32_t CreditedValue() const override;
    void PurchaseComplete() override;
    void AddGems() override;
    double SecondsToWait() const; // until the next video
    const FreeGemsAdsInfo& AdsInfo() const { return adsInfo; }

private:
    VideoChain Videos() const;

    FreeGemsAdsInfo adsInfo;

    REFLECT(ShopItemGemForAds, adsInfo)
};
