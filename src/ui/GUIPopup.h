#pragma once

#include "core/TemplateSocket.h"
#include "engine/Event.h"
#include "ui/GUIControl.h"

// The numbers are fixed: old ones that nobody uses any more stay free.
ENUM(PopupType, None = 0, Timer = 1, Ammo = 2, Time = 3, Revieve = 4, BuyCharacter = 5, TryCharacter = 6, Upgrade = 7,
     ResumeTournament = 8, LeavingTournament = 9, SpecialGiftCharacter = 10, NoInternet = 11, NoVideo = 12, Pack = 13,
     VipPack = 15, ChampionPack = 16, TryCharacterProposal = 18, LeavingBattle = 20, NoInternetOpponent = 21,
     WaitForOpponentChoosing = 22, MultiplayerBuildVersion = 23, GiftPopup = 24, RestoreProgress = 26,
     ICloudLoader = 27, Invite = 28, ICloudLogin = 29, GameCenterLogin = 30, NoProgress = 31, StoreWarning = 32,
     WhatsNew = 33, Subscribe = 34, ChangeLanguage = 35, WarningRestoreProgress = 36, CharacterForAds = 37,
     CharacterForAdsTimer = 38, MiniBank = 39, UpgradeLevel = 42, GemsInvite = 44, SuperGift = 45,
     MisteryBoxReward = 46, MisteryBoxReplay = 47, SecondFatalityChancePopup = 48, FreeChest = 49,
     LeavingTournamentOnResultPopup = 50, PromoFetcherPopup = 51, Rate = 10000, VideoNotAvailablePopup = 10001,
     LoadingVideos = 10002, MatchmakingWaiting = 10003, Invitation = 10004, FailedToJoinRoom = 10005,
     FailedToFindOpponent = 10006, PrivacyPolicyPopup = 10007, TargetedAdsPopupIntro = 10008,
     TargetedAdsPopupSettings = 10009)

// A panel over the screens that waits for an answer.
class GUIPopup : public GUIControl
{
public:
    Event<GUIPopup*> OnPopupHide;

    REFLECT(GUIPopup)
};

using PopupTemplate = TemplateSocket<PopupType>;
