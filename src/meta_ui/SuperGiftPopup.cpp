#include "meta_ui/SuperGiftPopup.h"

#include "engine/Table.h"
#include "meta_ui/GUIBalance.h"
#include "platform/AdvertisingManager.h"
#include "progression/ProposalManager.h"
#include "progression/StatisticsManager.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "sound/AudioManager.h"
#include "ui/GUIButton.h"
#include "ui/GUIReward.h"
#include "ui/InterfaceEffect.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::SuperGift, &SuperGiftPopup::MakeTemplate);

SceneObject* SuperGiftPopup::MakeTemplate()
{
    InterfaceParts ui("SuperGiftPopup");
    auto* popup = ui.Add<SuperGiftPopup>();
    TableReader::ReadOwnRecord(Reflected(*popup));
    InterfaceParts panel = ui.PopupPanel(ScreenPlace(151, 118, 834, 445).Tall(31, 138, 577, 860),
                                         "ui.popup.super.gift.header", PartColour::Red);
    panel.Area(ScreenPlace::Point(568, 180).Tall(319.5f, 204, 0, 0))
        .Text({568, 187}, 20, "ui.popup.super.gift.description", {.width = 540, .isPlain = true});
    constexpr Vector2 uprightCorners[] = {{64, 232}, {331, 232}, {198, 606}};
    for (float left = 195; const Vector2 corner : uprightCorners)
    {
        popup->steps.push_back(popup->MakeStep(panel, left, corner));
        left += 257;
    }
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

SuperGiftPopup::Step SuperGiftPopup::MakeStep(InterfaceParts& panel, float left, Vector2 uprightCorner)
{
    const ScreenPlace place = ScreenPlace(left, 208, 233, 325).Tall(uprightCorner.x, uprightCorner.y, 244, 340);
    const float middle = left + place.wide.width / 2;
    InterfaceParts card = panel.Area(place, "Step").Group(place);
    Step step;
    step.dimCard = card.Stretched(place, "ui/card-dark");
    step.card = card.Stretched(place, "ui/card-light");
    step.reward = card.Reward({middle, 322}, 0.84f);
    step.button = card.Button({left + 19, 446, 195, 69},
                              {.text = "ui.button.watch", .colour = PartColour::Amber, .icon = "ui/symbol-video"});
    step.label = card.Text({middle, 489}, 22, "", {.width = 165});
    InterfaceParts check = card.Group(ScreenPlace::Point(left + 34, 481), "Check");
    check.Picture({left + 34, 481}, "ui/done", 0.66f);
    step.check = check.Object();
    return step;
}

void SuperGiftPopup::OnEnable()
{
    GUIPopup::OnEnable();
    for (const Step& step : steps)
        ListenWhileEnabled(step.button->OnClick, &SuperGiftPopup::RewardButton_OnClick);
    ShowSteps();
}

SuperGiftPopup::Reward SuperGiftPopup::RewardOf(size_t step) const
{
    const Reward rewards[] = {{isFirstRewardInCoins, firstDayReward},
                              {isSecondRewardInCoins, secondDayReward},
                              {isThirdRewardInCoins, thirdDayReward}};
    return rewards[step];
}

void SuperGiftPopup::ShowSteps()
{
    const auto current = static_cast<size_t>(ProposalManager::Instance()->SuperGiftNumber());
    for (size_t i = 0; i < steps.size(); i++)
    {
        const auto [isInCoins, value] = RewardOf(i);
        steps[i].reward->Show(!isInCoins, isInCoins ? StatisticsManager::CreditedCoins(value, true) : value);
        using enum SuperGiftRewardState;
        SetRewardActivity(steps[i], i < current ? Received : i == current ? Current : Next);
    }
}

void SuperGiftPopup::SetRewardActivity(const Step& step, SuperGiftRewardState state)
{
    const bool isCurrent = state == SuperGiftRewardState::Current, isReceived = state == SuperGiftRewardState::Received;
    step.card->Owner()->SetActive(isCurrent);
    step.dimCard->Owner()->SetActive(!isCurrent);
    step.button->Owner()->SetActive(isCurrent);
    step.label->Owner()->SetActive(!isCurrent);
    step.check->SetActive(isReceived);
    step.label->SetText(isReceived ? "ui.popup.super.gift.receive" : "ui.popup.super.gift.claim");
}

void SuperGiftPopup::RewardButton_OnClick()
{
    const auto number = static_cast<size_t>(ProposalManager::Instance()->SuperGiftNumber());
    if (number >= steps.size() || std::exchange(isWaitingForVideo, true))
        return;
    const bool isLast = number + 1 == steps.size();
    AdvertisingManager::Instance()->ShowVideo(
        [self = Ref(this), number, reward = RewardOf(number), isLast](bool isEarned) {
            if (self)
                self->isWaitingForVideo = false;
            if (!isEarned)
                return;
            OnRewardReceived(reward.isInCoins);
            // The reward is paid even if the popup has been closed meanwhile.
            ProposalManager::Instance()->PaySuperGift(reward.isInCoins, reward.value);
            if (isLast)
                OnAllRewardsReceived();
            if (self)
                self->Celebrate(number);
        });
}

void SuperGiftPopup::Celebrate(size_t number)
{
    const bool isInCoins = RewardOf(number).isInCoins;
    const FlatSprite* heap = steps[number].reward->heap;
    ShowInterfaceEffect(isInCoins ? EffectType::GUIPopupCoinsAdd : EffectType::GUIPopupGemsAdd, heap->GetTransform(),
                        heap, -1);
    if (isInCoins)
        AudioManager::PlayAudioWithKey("gift_coins");
    GUIBalance::Collect(!isInCoins, heap);
    ShowSteps();
    if (number + 1 == steps.size())
        HideSoon();
}

// If rewards are left, the menu can offer them again.
void SuperGiftPopup::Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    if (ProposalManager* offers = ProposalManager::Instance(); offers->IsSuperGiftAvailable())
        offers->GenerateProposalMenu(true);
    GUIPopup::Hide(std::move(onFinished), immediately, delay, callInvokes);
}

Routine SuperGiftPopup::HideSoon()
{
    co_await UnscaledSeconds(hideDelay);
    Hide();
}
