#pragma once

#include "core/GUITimer.h"
#include "engine/Event.h"
#include "ui/ScreenAnchor.h"

class FlatTextMesh;
class GUIButton;
class GUIReward;
class InterfaceParts;
class ShopItem;
class ShopItemGems;

// A card of the bank: coins or gems, and the button that gets them, usually for a video.
class GUIShopSlot : public Component
{
public:
    static inline Event<> OnBankItemPurchased; // sent for a purchase in any slot

    static GUIShopSlot* AddTo(InterfaceParts& ui, const ScreenPlace& place);

    void OnEnable() override;
    void OnFrame() override;

    void Init(ShopItemGems* shopItem);
    void Refresh();

    bool isOnlyInTallWindows = false; // template value

private:
    // What the player must do now for the offered coins or gems
    enum class Way
    {
        Video,
        Invitation,
        Following
    };
    Way PresentWay() const;
    int32_t RewardValue() const;
    void ShowTimeLeft(int32_t seconds);
    void BuyButton_OnClick();
    void ShopItem_OnItemPurchased(ShopItem* item);

    // Template values
    Ref<GUIReward> reward;
    Ref<FlatTextMesh> descriptionLabel, benefitLabel, timerLabel;
    Ref<SceneObject> bestValueTag, mostPopularTag, timerSlotRoot;
    Ref<GUIButton> buyButton;

    Ref<ShopItemGems> cachedShopItem;
    GUITimer timer; // until the next free gems
    float squash = 0; // squashes the reward's picture: falls from 1 to 0 after a purchase

    REFLECT(GUIShopSlot, reward, descriptionLabel, benefitLabel, timerLabel, bestValueTag, mostPopularTag,
            timerSlotRoot, buyButton, isOnlyInTallWindows)
};
