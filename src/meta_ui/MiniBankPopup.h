#pragma once

#include "ui/GUIPopup.h"

class GUIRibbon;
class GUIShopSlot;

// Opens over whatever costs more than the player has, and helps: it goes as soon as the price can be paid.
class MiniBankPopup : public GUIPopup
{
public:
    static inline Event<bool> OnBankItemPurchsed; // there is enough now; true for gems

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
