/*
 * Credits what the player gets from the bank and from videos. A completed purchase runs AddGems,
 * which the coin and video classes override, before the base class finishes the sale. Paid amounts
 * are reported to telemetry just before they are credited, while video gems skip that report and
 * instead feed a VideoChain, which decides how long the player waits for the next video.
 */
#include "progression/ShopItemGems.h"

#include "platform/telemetry/GameKestrom.h"
#include "progression/GiftManager.h"
#include "progression/StatisticsManager.h"

void ShopItemGems::PurchaseComplete()
{
    AddGems();
    ShopItem::PurchaseComplete();
}

static void ReportBought(const KestromIds::CurrencyName& currency, int32_t amount, int32_t balance)
{
    GameKestrom::Instance()->TrackCurrencyFlow(KestromIds::CurrencyMovement::BOUGHT,
                                               KestromIds::Context::IN_APP_PURCHASE, currency, amount,
                                               KestromIds::Placement::CURRENCY_SHOP, balance);
}

void ShopItemGems::AddGems()
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    // The balance is read before the credit, so the report carries the balance without the new
    // gems.
    ReportBought(KestromIds::CurrencyName::GEMS, rewardValue + benefitValue, statistics->Gems());
    statistics->AddGems(rewardValue + benefitValue);
}

// Uses the same rounding and doubling as AddCoins: a rewardValue of 103 becomes 100 and then 200.
int32_t ShopItemCoins::CreditedValue() const { return StatisticsManager::CreditedCoins(rewardValue, true); }

void ShopItemCoins::AddGems()
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    ReportBought(KestromIds::CurrencyName::COINS, rewardValue + benefitValue, statistics->Coins());
    statistics->AddCoins(rewardValue + benefitValue, true);
}

// ---- Gems for videos ----

VideoChain ShopItemGemForAds::Videos() const
{
    return {{"free_gems_ads_count", "free_gems_ads_count_by_day", "free_gems_timer_ended"},
            adsInfo.adsChainLenght,
            adsInfo.waitingTime};
}

double ShopItemGemForAds::SecondsToWait() const { return Videos().SecondsToWait(); }

void ShopItemGemForAds::PurchaseComplete()
{
    VideoChain videos = Videos();
    const double sinceFirst = videos.SecondsSinceFirst(); // before Add changes it
    videos.Add();
    // The pause is measured from the first video of the chain: with a waitingTime of 3600 and a
    // first video 600 seconds ago, 3000 seconds remain. A pause that is already running isn't
    // restarted.
    if (sinceFirst < adsInfo.timeBetweenFirstAndLastChainItem && videos.Count() >= adsInfo.adsChainLenght &&
        videos.SecondsToWait() <= 0)
        videos.Wait(adsInfo.waitingTime - sinceFirst);
    ShopItemGems::PurchaseComplete();
}

int32_t ShopItemGemForAds::CreditedValue() const { return GiftManager::GiftAdsGems; }

void ShopItemGemForAds::AddGems() { StatisticsManager::Instance()->AddGems(CreditedValue()); }
