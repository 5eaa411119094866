#pragma once

#include "meta_ui/FighterPopup.h"

// Offers a fighter for a number of watched videos. After some of them the player has to wait.
class CharacterForAdsPopup : public FighterPopup
{
public:
    static SceneObject* MakeTemplate();
    static void Open(ShopItemCharacter* character);

    void OnEnable() override;
    void OnFrame() override;
    void SetCharacter(ShopItemCharacter* character);

private:
    void ShowAdsButton_OnClick();
    static void VideoWatched(Ref<CharacterForAdsPopup> self, ShopItemCharacter* character);
    void TakeBreak();
    void ShowCount();

    Ref<FlatTextMesh> videosCountLabel;
    Ref<GUIButton> showAdsButton;

    float jump = 0; // enlarges the number: 1 right after a video, then falling to 0

    REFLECT(CharacterForAdsPopup, videosCountLabel, showAdsButton)
};
