#pragma once

#include "core/SingletonComponent.h"

class ShopItemCharacter;

// What can be owned. Nothing is for sale yet, so everybody in the fighters table is available.
class ShopManager : public SingletonComponent<ShopManager>
{
public:
    const std::vector<Ref<ShopItemCharacter>>& AvailableCharacters(); // in the table's order
    ShopItemCharacter* GetShopItemCharacter(std::string_view shopItemID);
    bool IsCoinsEnoughForPurchase(int32_t /*additionalCoins*/) const { return false; }

private:
    std::vector<Ref<ShopItemCharacter>> availableCharacters;

    REFLECT(ShopManager)
};
