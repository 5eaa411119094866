#include "meta_ui/DailyGiftProposalMenu.h"

#include "core/LocalisationManager.h"
#include "progression/GiftManager.h"
#include "render/FlatTextMesh.h"

static const ProposalCell daily(&DailyGiftProposalMenu::AddTo), super(&SuperGiftProposalMenu::AddTo);

GUIProposalMenu* DailyGiftProposalMenu::AddTo(InterfaceParts& menu)
{
    return AddCell<DailyGiftProposalMenu>(menu, ProposalMenuType::Gift,
                                          {.name = "ui.offer.gift.header",
                                           .picture = "treasure/gift",
                                           .pictureScale = 0.86f,
                                           .effect = EffectType::GUIProposalGift});
}

void DailyGiftProposalMenu::Activate()
{
    GUIProposalMenu::Activate();
    const int32_t day = GiftManager::Instance()->CurrentDay() + 1;
    textLabel->SetText(LocalisationManager::GetTextWithNumber("ui.offer.gift.ready", day));
}

GUIProposalMenu* SuperGiftProposalMenu::AddTo(InterfaceParts& menu)
{
    return AddCell<SuperGiftProposalMenu>(menu, ProposalMenuType::SuperGift,
                                          {.name = "ui.offer.supergift.header",
                                           .text = "ui.offer.supergift.ready",
                                           .picture = "treasure/gift-blue",
                                           .pictureScale = 0.86f,
                                           .sign = "ui/symbol-video",
                                           .effect = EffectType::GUIProposalFreeCoins});
}
