#pragma once

#include "meta_ui/FighterPopup.h"

// A fighter who comes for following one of the game's pages.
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
