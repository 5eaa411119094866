#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

// Something that the player can own. Rows of the shop's tables.
class ShopItem : public Component
{
public:
    Event<ShopItem*> OnItemPurchased, OnItemPurchaseFailed; // how an attempt to get this one ended

    const std::string& ShopItemID() const { return shopItemID; }
    std::string ProductID() const; // what the store and stored progress call it
    bool Bought() const;

    bool TryBuy(); // by watching a video; false if that can't start, and then neither event follows

    virtual bool IsConsumable() const { return false; } // can be had again and again
    virtual void PurchaseComplete();                    // it has been obtained: grants it
    virtual void OpenShopItem(bool isPlayHappySound);   // makes it the player's

protected:
    std::string shopItemID;

private:
    bool isBeingObtained = false; // its video runs

    REFLECT(ShopItem, shopItemID)
};
