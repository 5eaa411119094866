#pragma once

#include "meta_ui/FighterPopup.h"

// Offers a fighter for one match, in return for a video.
class TryCharacterProposalPopup : public FighterPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void CloseButton_OnClick() override;

protected:
    static SceneObject* Make(TryCharacterProposalPopup* popup, InterfaceParts& ui, const std::string& text,
                             const std::string& button, PartColour colour, std::string_view icon);
    virtual void TryButton_OnClick();

private:
    Ref<GUIButton> tryFreeButton;

    REFLECT(TryCharacterProposalPopup, tryFreeButton)
};

// Shown after the video, when the fighter has been lent.
class TryCharacterPopup : public TryCharacterProposalPopup
{
public:
    static SceneObject* MakeTemplate();

    using TryCharacterProposalPopup::Hide;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void CloseButton_OnClick() override { Hide(); }

private:
    void TryButton_OnClick() override { Hide(); }

    REFLECT(TryCharacterPopup)
};
