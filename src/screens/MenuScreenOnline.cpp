#include "core/GameType.h"
#include "core/Scheduler.h"
#include "online/GameCenterManager.h"
#include "online/MultiplayerManager.h"
#include "platform/JSWrapper.h"
#include "platform/publisher/CorvaneUtils.h"
#include "progression/StatisticsManager.h"
#include "render/FlatUIManager.h"
#include "screens/MenuScreen.h"
#include "screens/TapToStartScreen.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"

// The menu has no mode button for online duels: players come by invitation.
void MenuScreen::OnInvitationReceived(const std::function<void()>& callback)
{
    OnMultiplayerInvitationReceived(true);
    OnCharacterChoosenCallback(callback);
    if (GUIScreenManager::Instance()->ActiveScreen() == GUIScreenType::Main)
        EnterMultiplayer();
}

bool MenuScreen::IsFree()
{
    const GUIScreenManager* screens = GUIScreenManager::InstanceIfExist(); // none while the game is still starting
    return screens && screens->ActiveScreen() == GUIScreenType::Main &&
           FlatUIManager::Instance()->IsEnabledInputTouches() && TapToStartScreen::Tapped() &&
           !GUIPopupManager::Instance()->ActivePopup() && !JSWrapper::inst()->IsRewardVideoOn() &&
           !MultiplayerManager::Instance()->IsAgreeing();
}

bool MenuScreen::IsAwaitingPlayer()
{
    GUIScreen* menu = IsFree() ? GUIScreenManager::Instance()->CurrentActiveScreen() : nullptr;
    return menu && menu->IsShown() && menu->As<MenuScreen>()->currentPhase == MenuPhase::Mode;
}

// An invitation from an earlier opponent is shown as soon as possible, since he waits for an answer. An invitation to
// play with anybody is shown only on the menu's first page.
void MenuScreen::ShowPostponedInvitation()
{
    const GameCenterManager* service = GameCenterManager::Instance();
    if (service->needsToShowInvitation && (service->CurrentInvitation().id.empty() ? IsAwaitingPlayer() : IsFree()))
        GUIPopupManager::Instance()->ShowPopup(PopupType::Invitation);
}

void MenuScreen::EnterMultiplayer()
{
    OnPlayButtonEnable(true);
    if (!CorvaneUtils::IsOnlineOrSaysSo())
        return;
    if (NxMultiplayerManager::IsCurrentGameVersionNotTheLatest)
    {
        GUIPopupManager::Instance()->ShowPopupOver(PopupType::MultiplayerBuildVersion);
        return;
    }
    SetMode(GameType::Multiplayer);
    if (StatisticsManager::Instance()->IsUnlockedMode(GameType::Multiplayer))
        SetPhase(MenuPhase::First);
}

void MenuScreen::ListenToOpponents()
{
    ListenWhileEnabled(MultiplayerManager::OnPlayerDisconnected, &MenuScreen::MultiplayerManager_OnPlayerDisconnected);
    ListenWhileEnabled(NxMultiplayerManager::OnMatchmakerCancelled,
                       &MenuScreen::NxMultiplayerManager_OnMatchmakerCancelled);
    ListenWhileEnabled(NxMultiplayerManager::OnAllOpponentsFound,
                       &MenuScreen::NxMultiplayerManager_OnAllOpponentsFound);
}

void MenuScreen::MultiplayerManager_OnPlayerDisconnected(bool isLocalPlayer)
{
    GUIPopupManager::Instance()->ShowPopup(isLocalPlayer ? PopupType::NoInternet : PopupType::NoInternetOpponent);
    OnMultiplayerInvitationReceived(false);
    OnPlayButtonEnable(true);
}

void MenuScreen::NxMultiplayerManager_OnMatchmakerCancelled()
{
    OnStartSpecialIdleAnimations(true, true);
    OnPlayButtonEnable(true);
    OnDeleteMultiplayerChosenSprites();
}

void MenuScreen::NxMultiplayerManager_OnAllOpponentsFound()
{
    constexpr float ALL_OPPONENTS_FOUND_DELAY = 5; // seconds; the match should begin by then
    OnPlayButtonEnable(false);
    Scheduler::Instance()->CallMethodWithDelay(this, [] { OnPlayButtonEnable(true); }, ALL_OPPONENTS_FOUND_DELAY);
}
