#pragma once

#include "ui/GUIPopup.h"

class GUIRibbon;
class GUIShopSlot;

// Opens when something costs more than the player has, and offers coins or gems. It closes as soon as the player has
// enough.
class MiniBankPopup : public GUIPopup
{
public:
    static inline Event<bool> OnBankItemPurchsed; // the player has enough now; true: gems, false: coins

    static SceneObject* MakeTemplate();
    static void Open(int32_t requiredAmount, bool isCoinsPopup);

    void OnEnable() override;
    void InitPopup(int32_t requiredAmount, bool isCoinsPopup);

private:
    void GUIShopSlot_OnBankItemPurchased();

    Ref<GUIRibbon> title;
    Ref<GUIShopSlot> slot;

    int32_t necessaryAmount = 0;
    bool areCoinsNeeded = false;

    REFLECT(MiniBankPopup, title, slot)
};
