#pragma once

#include "engine/Component.h"

// Something that the player can own.
class ShopItem : public Component
{
public:
    const std::string& ShopItemID() const { return shopItemID; }
    std::string ProductID() const { return "overarm." + shopItemID; } // what the store calls it

protected:
    std::string shopItemID;

    REFLECT(ShopItem, shopItemID)
};
