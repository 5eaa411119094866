#include "meta_ui/FreeChestProposalMenu.h"

#include "meta_ui/FreeChestPopup.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIButton.h"
#include "ui/IdleMotion.h"
#include "ui/InterfaceParts.h"

static const ProposalCell ADDED(&FreeChestProposalMenu::AddTo);

GUIProposalMenu* FreeChestProposalMenu::AddTo(InterfaceParts& menu)
{
    auto* cell = AddCell<FreeChestProposalMenu>(menu, ProposalMenuType::FreeChest,
                                                {.name = "ui.offer.chest.header",
                                                 .text = "ui.offer.chest.ready",
                                                 .picture = "treasure/chest",
                                                 .pictureScale = 0.68f,
                                                 .effect = EffectType::GUIProposalFreeChest});
    InterfaceParts writing(cell->mainButton->writing->Object());
    InterfaceParts waiting = writing.Group(ScreenPlace::Point(-75, 15), "Waiting");
    cell->waiting = waiting.Object();
    waiting.Picture({-75, 14}, "ui/clock", 0.42f);
    cell->timerLabel = waiting.Text({-55, 23}, 24, "0:00:00", {.anchor = TextAnchor::MiddleLeft});
    cell->alert = writing.Badge({225, -38})->Owner()->Parent()->Object();
    return cell;
}

void FreeChestProposalMenu::OnEnable()
{
    GUIProposalMenu::OnEnable();
    ListenWhileEnabled(ProposalManager::Instance()->FreeChestTimer().OnTimerChanged,
                       &FreeChestProposalMenu::ShowTimeLeft);
    mainButton->SetEnabled(true);
    hop->hopEvery = ProposalManager::Instance()->FreeChestJumpDelay();
    ShowTimeLeft(static_cast<int32_t>(ProposalManager::Instance()->FreeChestTimer().TimerInSeconds()));
}

void FreeChestProposalMenu::ShowTimeLeft(int32_t seconds)
{
    constexpr float readyHop = 25;
    const bool isWaiting = seconds > 0, canSkip = isWaiting && ProposalManager::Instance()->IsFreeChestSkipAvailable();
    waiting->SetActive(isWaiting);
    timerLabel->SetText(GUITimer::Text(seconds));
    textLabel->Owner()->SetActive(!isWaiting);
    alert->SetActive(canSkip);
    sign->Owner()->SetActive(canSkip || !isWaiting);
    sign->SetSprite(canSkip ? "ui/symbol-video" : "ui/symbol-next");
    hop->hopHeight = isWaiting ? 0 : readyHop;
    effect->SetActive(!isWaiting);
    mainButton->SetColour(canSkip || !isWaiting ? PartColour::Amber : PartColour::Violet);
}

void FreeChestProposalMenu::MainButton_OnClick()
{
    const bool isWaiting = ProposalManager::Instance()->FreeChestTimer().TimerInSeconds() >= 1;
    if (!isWaiting)
        GUIProposalMenu::MainButton_OnClick();
    else if (ProposalManager::Instance()->IsFreeChestSkipAvailable())
        FreeChestPopup::Open(false);
}

void FreeChestProposalMenu::GetAward()
{
    ShowTimeLeft(0);
    MainButton_OnClick();
}

// When the chest is taken, the cell stays visible until the roulette has covered it.
void FreeChestProposalMenu::Deactivate(bool isImmediately)
{
    constexpr float untilCovered = 2; // seconds
    if (isImmediately)
    {
        GUIProposalMenu::Deactivate();
        return;
    }
    mainButton->SetEnabled(false);
    HideAfter(untilCovered);
}
