#pragma once

#include "core/GUITimer.h"
#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;
class ShopItemCharacter;
class ShownFighter;

// The break between videos. Once it asks whether to remind the player.
class CharacterForAdsTimerPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void OnFrame() override;
    void SetCharacter(ShopItemCharacter* newCharacter);

private:
    void ShowTimeLeft(int32_t seconds);
    void YesButton_OnClick();

    Ref<ShownFighter> dancer;
    Ref<FlatTextMesh> timerLabel;
    Ref<SceneObject> notificationLabel;
    Ref<GUIButton> yesButton, noButton, okButton;

    Ref<ShopItemCharacter> character;
    GUITimer timer;

    REFLECT(CharacterForAdsTimerPopup, dancer, timerLabel, notificationLabel, yesButton, noButton, okButton)
};
