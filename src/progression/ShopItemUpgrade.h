#pragma once

#include "progression/ShopItem.h"

enum class CharacterNameType : int32_t;
class ShopItemCharacter;

// Characters and coins in one.
class ShopItemUpgrade : public ShopItem
{
public:
    std::vector<ShopItemCharacter*> Characters() const;
    int32_t CoinsReward() const { return coinsReward; }
    void PurchaseComplete() override;

private:
    std::vector<CharacterNameType> characters;
    int32_t coinsReward = 0;

    REFLECT(ShopItemUpgrade, characters, coinsReward)
};

// The kinds differ in the offers that show them.
class ShopItemChampion : public ShopItemUpgrade
{
    REFLECT(ShopItemChampion)
};

class ShopItemUpgradeNew : public ShopItemUpgrade
{
    REFLECT(ShopItemUpgradeNew)
};

class ShopItemChampionNew : public ShopItemUpgradeNew
{
    REFLECT(ShopItemChampionNew)
};

class ShopItemVipPack : public ShopItemUpgradeNew
{
    REFLECT(ShopItemVipPack)
};
