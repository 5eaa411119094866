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

// No button leads to online duels: players come by invitation.
void MenuScreen::OnInvitationReceived(const std::function<void()>& callback)
{
    OnMultiplayerInvitationReceived(true);
    OnCharacterChoosenCallback(callback);
    if (GUIScreenManager::Instance()->ActiveScreen() == GUIScreenType::Main)
        EnterMultiplayer();
}

bool MenuScreen::IsFree()
{
    const GUIScreenManager* screens = GUIScreenManager::InstanceIfExist(); // there is none behind the first picture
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

// Friends wait for an answer. Whoever is to play with anybody may choose a fighter for something else first.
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
    constexpr float ALL_OPPONENTS_FOUND_DELAY = 5; // seconds, in which the match should begin
    OnPlayButtonEnable(false);
    Scheduler::Instance()->CallMethodWithDelay(this, [] { OnPlayButtonEnable(true); }, ALL_OPPONENTS_FOUND_DELAY);
}
