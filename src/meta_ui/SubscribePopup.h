#pragma once

#include "meta_ui/FighterPopup.h"

// Offers a fighter for following the game on a social network.
class SubscribePopup : public FighterPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;

private:
    void SendButton_OnClick();

    Ref<GUIButton> sendButton;

    REFLECT(SubscribePopup, sendButton)
};
