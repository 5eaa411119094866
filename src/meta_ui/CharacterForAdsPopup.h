#pragma once

#include "meta_ui/FighterPopup.h"

// A fighter who comes for a number of videos. After some of them there is a break.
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

    float jump = 0; // 1 to 0: the count has just grown

    REFLECT(CharacterForAdsPopup, videosCountLabel, showAdsButton)
};
