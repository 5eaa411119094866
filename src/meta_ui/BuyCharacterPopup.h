#pragma once

#include "meta_ui/FighterPopup.h"

class ShopItem;

// After a match won with a fighter who was only lent: it can stay, for coins or for a video.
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
