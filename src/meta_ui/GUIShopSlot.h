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

// A card of the bank: what one gets, and the button that says what for. Free gems have a wait after some videos; the
// very first ones come for an invitation and for following the game's page.
class GUIShopSlot : public Component
{
public:
    static inline Event<> OnBankItemPurchased; // any slot's

    static GUIShopSlot* AddTo(InterfaceParts& ui, const ScreenPlace& place); // 382 x 443, or of that shape

    void OnEnable() override;
    void OnFrame() override;

    void Init(ShopItemGems* shopItem);
    void Refresh();

    bool isOnlyInTallWindows = false; // template value

private:
    // How the present gems are had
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
    float squash = 0; // 1 to 0: the heap has just been paid

    REFLECT(GUIShopSlot, reward, descriptionLabel, benefitLabel, timerLabel, bestValueTag, mostPopularTag,
            timerSlotRoot, buyButton, isOnlyInTallWindows)
};
