#include "progression/ShopItemGems.h"

#include "platform/GameKestrom.h"
#include "progression/StatisticsManager.h"
#include "session/Managers.h"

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
    StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    ReportBought(KestromIds::CurrencyName::GEMS, rewardValue + benefitValue, statistics->Gems());
    statistics->AddGems(rewardValue + benefitValue);
}

void ShopItemCoins::AddGems()
{
    StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    ReportBought(KestromIds::CurrencyName::COINS, rewardValue + benefitValue, statistics->Coins());
    statistics->AddCoins(rewardValue + benefitValue, true);
}
