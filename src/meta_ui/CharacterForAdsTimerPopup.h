#pragma once

#include "core/GUITimer.h"
#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;
class ShopItemCharacter;
class ShownFighter;

// Shows how long the player has to wait for the next video. The first time, it also asks whether to remind him.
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
