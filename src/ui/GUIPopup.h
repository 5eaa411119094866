#pragma once

#include "core/TemplateSocket.h"
#include "engine/Event.h"
#include "ui/GUIControl.h"

class BoxCollider;
class FlatUIItem;

// The numbers are fixed. Those of removed popups aren't reused.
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
     TargetedAdsPopupSettings = 10009, Scores = 11000, NoAchievements = 11001, Opponents = 11002)

// A panel over the screens, such as a question to the player. Its origin is the middle of the view. GUIPopupManager
// shows it by its type, for which a template is registered:
//     static const PopupTemplate ADDED(PopupType::Rate, &RatePopup::MakeTemplate);
// Overrides of OnEnable, OnFrame, Show, Hide and SetOrderInLayer must call the base function.
class GUIPopup : public GUIControl
{
public:
    Event<GUIPopup*> OnPopupLeaves; // raised at the start of Hide
    Event<GUIPopup*> OnPopupHide;   // raised when the popup has gone; the manager destroys it

    using GUIControl::Hide;
    using GUIControl::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void BackButtonPressed() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override {}
    virtual void SetOrderInLayer(int32_t order); // renumbers its renderers; the rearmost gets `order`
    virtual void CloseButton_OnClick() { Hide(); }
    virtual bool CanBeTouched(const FlatUIItem* button) const; // one of the popup's own buttons

    PopupType TypePopup() const { return typePopup; }
    void SetTypePopup(PopupType value) { typePopup = value; } // called by the manager
    int32_t MaxOrderInLayer() const { return maxOrderInLayer; }
    void SetMaxOrderInLayer(int32_t value) { maxOrderInLayer = value; }
    bool IsNeedToReorderObjects() const { return isNeedToReorderObjects; }
    float RealTimerTime() const { return realTimerTime; } // real seconds since it was shown; needs useRealTimer

    // Template values
    Ref<BoxCollider> touchBlocker;   // blocks touches on everything behind the popup
    Ref<FlatUIItem> closeButton;     // may be none
    bool useRealTimer = false;
    bool isNeedToReorderObjects = true; // the manager sets its drawing order and its depth
    bool ForceOnTop = false;            // stays visible when another popup is shown

protected:
    bool HasJustAppeared() const; // what the player does now was probably meant for what he saw before

private:
    PopupType typePopup = PopupType::None;
    bool isHiding = false;
    bool isRealTimerEnable = false;
    float realTimerTime = 0;
    double shownAt = 0; // in unscaled time
    int32_t maxOrderInLayer = 0; // sortingOrder of its foremost renderer

    REFLECT_IN_SOURCE(GUIPopup)
};

using PopupTemplate = TemplateSocket<PopupType>;
using PopupSample = SampleSocket<PopupType>;
