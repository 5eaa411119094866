#pragma once

#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;

// Shows another player's invitation to an online duel.
class InvitationPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    using GUIPopup::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void CloseButton_OnClick() override { Decline(); } // the inviter waits for an answer

private:
    void Accept();
    void Decline();

    // Template values
    Ref<GUIButton> yesButton, noButton;
    Ref<FlatTextMesh> challengerLabel;

    REFLECT(InvitationPopup, yesButton, noButton, challengerLabel)
};
