#pragma once

#include "meta_ui/FighterPopup.h"

class ShopItem;

// Shown after a match that was won with a lent fighter: the player can keep it, for coins or for a video.
class BuyCharacterPopup : public FighterPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void CloseButton_OnClick() override;

private:
    void CoinsButton_OnClick();
    void VideoButton_OnClick();
    void MiniBankPopup_OnBankItemPurchsed(bool areGems);
    void ShopItem_OnItemPurchased(ShopItem* bought);
    void Keep();

    Ref<GUIButton> coinsButton, videoButton;
    Ref<FlatTextMesh> orLabel, doneLabel;
    Ref<SceneObject> question;

    REFLECT(BuyCharacterPopup, coinsButton, videoButton, orLabel, doneLabel, question)
};
