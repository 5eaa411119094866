#include "progression/ShopItemGems.h"

#include "progression/StatisticsManager.h"
#include "session/Managers.h"

void ShopItemGems::PurchaseComplete()
{
    AddGems();
    ShopItem::PurchaseComplete();
}

void ShopItemGems::AddGems() { Managers::Instance()->CachedStatisticsManager()->AddGems(rewardValue + benefitValue); }

void ShopItemCoins::AddGems()
{
    Managers::Instance()->CachedStatisticsManager()->AddCoins(rewardValue + benefitValue, true);
}
