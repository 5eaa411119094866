#pragma once

#include "meta_ui/FighterPopup.h"

// A fighter who comes for telling friends of the game.
class InvitePopup : public FighterPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;

private:
    void Refresh();
    void SendButton_OnClick();
    void GiftManager_OnInviteCharacterOpen() { Hide(); }

    Ref<GUIButton> sendButton;
    Ref<FlatTextMesh> invitedFriendsCountLabel;

    REFLECT(InvitePopup, sendButton, invitedFriendsCountLabel)
};
