#include "meta_ui/MisteryBoxRewardPopup.h"

#include "core/Scheduler.h"
#include "engine/Skeleton.h"
#include "platform/RemoteManager.h"
#include "progression/GiftManager.h"
#include "render/EffectsManager.h"
#include "render/FlatBaseSprite.h"
#include "session/GameManager.h"
#include "ui/GUIButton.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIReward.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::MisteryBoxReward, &MisteryBoxRewardPopup::MakeTemplate);
static const PopupSample ADDED(
    PopupType::MisteryBoxReward, "",
    [] {
        GiftManager::Instance()->GenerateMisteryBoxAward(true);
        GiftManager::Instance()->ShowMisteryBoxAward();
    },
    SamplePlace::Match);

SceneObject* MisteryBoxRewardPopup::MakeTemplate()
{
    InterfaceParts ui("MisteryBoxRewardPopup");
    auto* popup = ui.Add<MisteryBoxRewardPopup>();
    InterfaceParts panel = ui.PopupPanel({307, 122, 521, 452}, "ui.popup.mysterybox.header");
    popup->reward = panel.Reward({568, 358}, 1.1f);
    popup->reward->heap->Owner()->SetActive(false); // the box's animation shows the coins or gems
    popup->box = panel.Actor({568, 402}, "actors/mystery_box", 1.2f);
    popup->claimButton = panel.Button({438, 479, 261, 76}, {.text = "ui.button.claim", .colour = PartColour::Green});
    return ui.Object();
}

void MisteryBoxRewardPopup::OnCreate() { pause = PauseHold(GameManager::Instance()); }

void MisteryBoxRewardPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(claimButton->OnClick, &MisteryBoxRewardPopup::CloseButton_OnClick);
}

void MisteryBoxRewardPopup::OnFirstFrame()
{
    constexpr float lidRises = 0.4f; // seconds into the animation
    const auto award = GiftManager::Instance()->WaitingMisteryBoxAward();
    if (!award)
        return;
    isCurrentCoinsReward = award->isCoinsReward;
    isRepalyPopupNeeded = award->isOriginalMisteryBox;
    reward->Show(!isCurrentCoinsReward, award->amount);
    box->State().SetAnimation(0, isCurrentCoinsReward ? "opening" : "opening_gems", false)->time = lidRises;
}

void MisteryBoxRewardPopup::Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    if (!std::exchange(isTaken, true))
    {
        Take();
        if (isRepalyPopupNeeded)
            onFinished = [onFinished = std::move(onFinished), pause = pause](GUIControl* self) mutable {
                onFinished(self);
                // Waits until this popup is gone.
                Scheduler::Instance()->CallMethodWithDelay(GameManager::Instance(), {[pause] { OfferAnotherBox(); }},
                                                           0);
            };
    }
    GUIPopup::Hide(std::move(onFinished), immediately, delay, callInvokes);
}

void MisteryBoxRewardPopup::Take()
{
    EffectsManager::Instance()->Play(isCurrentCoinsReward ? EffectType::GUIPopupCoinsAdd : EffectType::GUIPopupGemsAdd,
                                     reward->icon->GetTransform());
    GiftManager::Instance()->ClaimMisteryBoxAward();
    OnRewardReceived(isCurrentCoinsReward);
}

void MisteryBoxRewardPopup::OfferAnotherBox()
{
    if (RemoteManager::Instance()->GetRemoteValueForKey("IsMisteryBoxReplayEnabled", true))
        GUIPopupManager::Instance()->ShowPopup(PopupType::MisteryBoxReplay);
}
