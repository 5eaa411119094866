#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

// Something that the player can obtain: a row of a shop or bank table.
class ShopItem : public Component
{
public:
    Event<ShopItem*> OnItemPurchased, OnItemPurchaseFailed; // sent after the video that TryBuy shows

    const std::string& ShopItemID() const { return shopItemID; }
    std::string ProductID() const; // its ID in stored progress
    bool Bought() const;

    bool TryBuy(); // gives the item for watching a video; false if offline

    virtual bool IsConsumable() const { return false; } // can be obtained any number of times
    virtual void PurchaseComplete();                    // grants the item unless the player owns it
    virtual void OpenShopItem(bool isPlayHappySound);   // stores that the player owns it, unless it is consumable

protected:
    std::string shopItemID;

private:
    bool isBeingObtained = false; // its video is being shown

    REFLECT(ShopItem, shopItemID)
};
