#pragma once

#include "progression/ShopItem.h"

enum class CharacterNameType : int32_t;
class ShopItemCharacter;

// A bundle of characters and coins.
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

// One class for each kind of offer. At present only ShopItemUpgradeNew is used.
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
