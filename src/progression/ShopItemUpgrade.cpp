/*
 * Hands out a bundle's characters and coins when its purchase completes, then lets ShopItem finish
 * the sale.
 */
#include "progression/ShopItemUpgrade.h"

#include "online/ICloudManager.h"
#include "platform/telemetry/GameKestrom.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"

std::vector<ShopItemCharacter*> ShopItemUpgrade::Characters() const
{
    return ShopManager::Instance()->CharactersOf(characters);
}

void ShopItemUpgrade::PurchaseComplete()
{
    // A bundle that is already bought gives no characters or coins again; just the base class step
    // runs.
    if (!Bought())
    {
        for (ShopItemCharacter* character : Characters())
            if (!character->Availible())
                character->OpenCharacter(true, false, true);
        GameKestrom::Instance()->TrackCurrencyFlow(
            KestromIds::CurrencyMovement::BOUGHT, KestromIds::Context::IN_APP_PURCHASE, KestromIds::CurrencyName::COINS,
            coinsReward, KestromIds::Placement::END_GAME, -1);
        // With true, AddCoins doubles the amount: a coinsReward of 1000 adds 2000. The save comes
        // last so that it follows both the characters and the coins.
        StatisticsManager::Instance()->AddCoins(coinsReward, true);
        ICloudManager::Instance()->SaveProgressToICloud();
    }
    ShopItem::PurchaseComplete();
}
