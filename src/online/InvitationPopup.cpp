/*
 * Shows who sent the current invitation and passes the player's answer to NxMultiplayerManager.
 * The invitation itself stays in GameCenterManager: Show reads the inviter from it and Decline
 * reads the id, so it must be set before the popup is shown. Both answers clear
 * needsToShowInvitation and then hide the popup.
 */
#include "online/InvitationPopup.h"

#include "core/LocalisationManager.h"
#include "online/GameCenterManager.h"
#include "online/NxMultiplayerManager.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIPopupManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::Invitation, &InvitationPopup::MakeTemplate);
// The sample needs an invitation in place first, because Show takes the inviter's name from
// GameCenterManager.
static const PopupSample ADDED(PopupType::Invitation, "", [] {
    GameCenterManager::Instance()->PostponeInvitation({.id = "", .inviter = "Alex"});
    GameCenterManager::Instance()->needsToShowInvitation = false; // the next line shows it
    GUIPopupManager::Instance()->ShowPopup(PopupType::Invitation);
});

SceneObject* InvitationPopup::MakeTemplate()
{
    InterfaceParts ui("InvitationPopup");
    auto* popup = ui.Add<InvitationPopup>();
    InterfaceParts panel = ui.Notice("ui.popup.invitation.header", "popup/challenge", "", PartColour::Red);
    // Left empty here, since the template is built without an invitation. Show fills it in.
    popup->challengerLabel = panel.Text({568, 333}, 21, "", {.width = 450, .isPlain = true});
    popup->noButton = panel.NoticeButton(InterfaceParts::noticeLeft, "ui.button.not_now", PartColour::Blue);
    popup->yesButton = panel.NoticeButton(InterfaceParts::noticeRight, "ui.popup.invitation.accept");
    return ui.Object();
}

void InvitationPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(yesButton->OnClick, &InvitationPopup::Accept);
    ListenWhileEnabled(noButton->OnClick, &InvitationPopup::Decline);
}

void InvitationPopup::Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    // The text is set on every showing, as the inviter can differ each time. The name replaces {0}
    // in the translated sentence.
    GUIPopup::Show(std::move(onFinished), immediately, delay, callInvokes);
    challengerLabel->SetPlainText(LocalisationManager::GetTextWith( // plain text, since another player chose the name
        "ui.popup.invitation.description", "{0}", GameCenterManager::Instance()->CurrentInvitation().inviter));
}

void InvitationPopup::Accept()
{
    GameCenterManager::Instance()->needsToShowInvitation = false;
    NxMultiplayerManager::PlayerAcceptedInvitation("");
    Hide();
}

void InvitationPopup::Decline()
{
    // Closing the popup with its close button also ends here, so the flag is cleared and the
    // invitation declined in that case too.
    GameCenterManager::Instance()->needsToShowInvitation = false;
    NxMultiplayerManager::DeclineInvitation(GameCenterManager::Instance()->CurrentInvitation().id);
    Hide();
}
