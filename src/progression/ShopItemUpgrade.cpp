#include "progression/ShopItemUpgrade.h"

#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "session/Managers.h"

std::vector<ShopItemCharacter*> ShopItemUpgrade::Characters() const
{
    return Managers::Instance()->CachedShopManager()->CharactersOf(characters);
}

void ShopItemUpgrade::PurchaseComplete()
{
    if (!Bought())
    {
        for (ShopItemCharacter* character : Characters())
            if (!character->Availible())
                character->OpenCharacter(true, false, true);
        Managers::Instance()->CachedStatisticsManager()->AddCoins(coinsReward, true);
    }
    ShopItem::PurchaseComplete();
}
