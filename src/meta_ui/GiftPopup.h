#pragma once

#include "meta_ui/FighterPopup.h"

class GUIButton;

// Introduces a fighter whom the player has just been given.
class GiftPopup : public FighterPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    using FighterPopup::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

protected:
    static SceneObject* Make(GiftPopup* popup, InterfaceParts& ui, const std::string& button);
    virtual void ShowGift();

    // Template values
    Ref<FlatTextMesh> headerLabel, descriptionLabel;
    Ref<GUIButton> okButton;

private:
    REFLECT(GiftPopup, headerLabel, descriptionLabel, okButton)
};
