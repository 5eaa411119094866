#pragma once

#include "ui/GUIScreen.h"

class GUIButton;
class GUIShopSlot;

// The shop, which offers coins and gems. An upright window shows all items, a wide one at most two.
class ShopScreen : public GUIScreen
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void Arrange(Vector2 viewSize) override;

private:
    void ArrangeUpright(Vector2 viewSize);
    void BackButton_OnClick(); // the device's back key doesn't call this

    // Template values
    std::vector<Ref<GUIShopSlot>> slots; // in the order of ShopManager::BankItems()
    Ref<GUIButton> backButton;

    REFLECT(ShopScreen, slots, backButton)
};
