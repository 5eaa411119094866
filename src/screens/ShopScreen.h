#pragma once

#include "ui/GUIScreen.h"

class GUIButton;
class GUIShopSlot;

// The bank: coins and gems, each for a short video. An upright window has room for all that there is.
class ShopScreen : public GUIScreen
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void Arrange(Vector2 viewSize) override;

private:
    void ArrangeUpright(Vector2 viewSize);
    void BackButton_OnClick(); // the device's back key does nothing here

    // Template values
    std::vector<Ref<GUIShopSlot>> slots; // in the bank's order
    Ref<GUIButton> backButton;

    REFLECT(ShopScreen, slots, backButton)
};
