#include "meta_ui/InvitePopup.h"

#include "core/Constants.h"
#include "core/LocalisationManager.h"
#include "online/InviteManager.h"
#include "progression/ShopItemCharacter.h"
#include "render/FlatTextMesh.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIPopupManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::Invite, &InvitePopup::MakeTemplate);
static const PopupSample ADDED(PopupType::Invite, "", [] {
    InviteManager::Instance()->SetInviteCharacter(nullptr);
    GUIPopupManager::Instance()->ShowPopup(PopupType::Invite);
});

SceneObject* InvitePopup::MakeTemplate()
{
    InterfaceParts ui("InvitePopup");
    auto* popup = ui.Add<InvitePopup>();
    InterfaceParts question = popup->AddFighter(ui, {.lowest = 481});
    popup->invitedFriendsCountLabel =
        question.Panel({563, 266, 344, 94}, "inset").Text({735, 322}, 24, "", {.width = 304});
    popup->sendButton = question.Button(
        {563, 396, 344, 85}, {.text = "ui.button.invite", .colour = PartColour::Green, .icon = "ui/symbol-invite"});
    return ui.Object();
}

void InvitePopup::OnEnable()
{
    FighterPopup::OnEnable();
    ListenWhileEnabled(sendButton->OnClick, &InvitePopup::SendButton_OnClick);
    ListenWhileEnabled(GiftManager::OnInviteCharacterOpen, &InvitePopup::GiftManager_OnInviteCharacterOpen);
    Refresh();
    fighter->ShowBehind(EffectType::GUIPopupInviteSecond);
}

void InvitePopup::Refresh()
{
    const InviteManager* invitations = InviteManager::Instance();
    const GiftInviteCharacter& offer = invitations->CurrentInviteCharacter();
    ShowFighter(ObjectsSpawner::Instance()->GetShopItemCharacter(offer.inviteCharacter));
    if (!item)
        return;
    characterDescription->SetText(item->IsEventGift() ? "ui.popup.menu.invite.label.top.limited"
                                                      : "ui.popup.menu.invite.label.top.ordinary");
    const auto counters = invitations->DifferentInvitesCounters();
    const auto counted = counters.find(offer.inviteCharacter);
    invitedFriendsCountLabel->SetText(
        LocalisationManager::GetTextWith("ui.popup.menu.invite.label.bottom", Constants::LocalizationTags::NUMBER,
                                         std::to_string(counted == counters.end() ? 0 : counted->second) + "/" +
                                             std::to_string(offer.invitesNeededCount)));
}

void InvitePopup::SendButton_OnClick()
{
    InviteManager::Instance()->InviteForCharacter([self = Ref(this)](bool) {
        if (self && self->Owner()->IsActive())
            self->Refresh();
    });
}
