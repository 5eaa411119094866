#include "online/GameCenterManager.h"

#include "online/NxMultiplayerManager.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"

void GameCenterManager::OnInvitationReceived(const Invitation& invitation, bool shouldAutoAccept)
{
    postponedInvitation = invitation;
    if (shouldAutoAccept)
        NxMultiplayerManager::PlayerAcceptedInvitation("");
    else if (GUIScreenManager::Instance()->ActiveScreen() == GUIScreenType::Main)
        GUIPopupManager::Instance()->ShowPopup(PopupType::Invitation);
    else
        needsToShowInvitation = true;
}
