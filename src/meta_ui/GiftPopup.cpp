#include "meta_ui/GiftPopup.h"

#include "progression/ProposalManager.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIButton.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::GiftPopup, &GiftPopup::MakeTemplate);

SceneObject* GiftPopup::MakeTemplate()
{
    InterfaceParts ui("GiftPopup");
    return Make(ui.Add<GiftPopup>(), ui, "ui.popup.gift.button");
}

SceneObject* GiftPopup::Make(GiftPopup* popup, InterfaceParts& ui, const std::string& button)
{
    InterfaceParts question = popup->AddFighter(ui, {.lowest = 492, .hasCloseButton = false});
    InterfaceParts inset = question.Panel({563, 256, 344, 126}, "inset");
    popup->headerLabel =
        inset.Text({735, 300}, 29, "ui.popup.gift.header", {.width = 304, .color = Color::FromHex(0xffe27a)});
    popup->descriptionLabel = inset.Text({735, 342}, 20, "ui.popup.gift.text", {.width = 304, .isPlain = true});
    popup->okButton = question.Button({605, 412, 261, 80}, {.text = button, .colour = PartColour::Green});
    return ui.Object();
}

void GiftPopup::OnEnable()
{
    FighterPopup::OnEnable();
    ListenWhileEnabled(okButton->OnClick, &GiftPopup::CloseButton_OnClick);
    ShowGift();
}

void GiftPopup::ShowGift() { ShowFighter(ProposalManager::Instance()->GiftCharacter()); }

void GiftPopup::Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    FighterPopup::Show(std::move(onFinished), immediately, delay, callInvokes);
    if (!item)
        return;
    fighter->Play("win");
    ThrowConfetti(EffectType::GUIPopupGiftConfetti);
}
