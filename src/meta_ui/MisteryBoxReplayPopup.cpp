#include "meta_ui/MisteryBoxReplayPopup.h"

#include "core/Scheduler.h"
#include "engine/Skeleton.h"
#include "platform/AdvertisingManager.h"
#include "progression/GiftManager.h"
#include "render/EffectsManager.h"
#include "session/GameManager.h"
#include "ui/GUIButton.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::MisteryBoxReplay, &MisteryBoxReplayPopup::MakeTemplate);
static const PopupSample ADDED(PopupType::MisteryBoxReplay, "", nullptr, SamplePlace::Match);

SceneObject* MisteryBoxReplayPopup::MakeTemplate()
{
    InterfaceParts ui("MisteryBoxReplayPopup");
    auto* popup = ui.Add<MisteryBoxReplayPopup>();
    InterfaceParts panel = ui.PopupPanel({307, 122, 521, 434}, "ui.popup.mysterybox.again.header");
    popup->closeButton = panel.CloseButton();
    panel.Halo({568, 292}, 132);
    popup->box = panel.Actor({568, 371}, "actors/mystery_box", 1.5f);
    popup->box->defaultAnimation = "shake";
    panel.Text({568, 423}, 19, "ui.popup.mysterybox.again.text", {.width = 480, .isPlain = true});
    popup->watchButton = panel.Button(
        {438, 459, 261, 76}, {.text = "ui.button.watch", .colour = PartColour::Amber, .icon = "ui/symbol-video"});
    return ui.Object();
}

void MisteryBoxReplayPopup::OnCreate() { pause = PauseHold(GameManager::Instance()); }

void MisteryBoxReplayPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(watchButton->OnClick, &MisteryBoxReplayPopup::WatchButton_OnClick);
}

void MisteryBoxReplayPopup::OnFirstFrame()
{
    SceneObject* sparkles = EffectsManager::Instance()->Play(EffectType::GUIPopupInviteSecond, box->GetTransform());
    sparkles->SetLocalPosition({0, 45});
    sparkles->SetLocalScale(Vector3::One() * 0.5f);
}

void MisteryBoxReplayPopup::WatchButton_OnClick()
{
    if (std::exchange(isWaitingForVideo, true))
        return;
    AdvertisingManager::Instance()->ShowVideo([self = Ref(this)](bool isWatched) {
        if (isWatched)
            GiftManager::Instance()->GenerateMisteryBoxAward(false);
        if (!self)
            return;
        self->isEarned = isWatched;
        self->Hide();
    });
}

void MisteryBoxReplayPopup::CloseButton_OnClick()
{
    if (!isWaitingForVideo)
        Hide();
}

void MisteryBoxReplayPopup::Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    if (!std::exchange(isAnswered, true) && isEarned)
        onFinished = [onFinished = std::move(onFinished), pause = pause](GUIControl* self) mutable {
            onFinished(self);
            // Waits until this popup is gone.
            Scheduler::Instance()->CallMethodWithDelay(
                GameManager::Instance(), {[pause] { GiftManager::Instance()->ShowMisteryBoxAward(); }}, 0);
        };
    GUIPopup::Hide(std::move(onFinished), immediately, delay, callInvokes);
}
