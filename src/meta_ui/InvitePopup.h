#pragma once

#include "meta_ui/FighterPopup.h"

// Offers a fighter for inviting friends to the game.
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
