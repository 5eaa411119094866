#include "meta_ui/AmmoPopup.h"

#include "duel/LevelAppleShoot.h"
#include "duel/LevelsManager.h"
#include "progression/ProposalManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::Ammo, &AmmoPopup::MakeTemplate);
static const PopupSample ADDED(PopupType::Ammo, "", nullptr, SamplePlace::Match);

SceneObject* AmmoPopup::MakeTemplate()
{
    InterfaceParts ui("AmmoPopup");
    ui.Add<AmmoPopup>()->AddParts(ui, {.title = "ui.popup.ammo.header",
                                       .text = "ui.popup.ammo.text",
                                       .pricePrefix = "ui.proposal.game.ammo.coins",
                                       .emblem = "popup/shots",
                                       .colour = PartColour::Green});
    return ui.Object();
}

int32_t AmmoPopup::OfferedAmount() const { return ProposalManager::Instance()->MissesRemovedOnVideo(); }
int32_t AmmoPopup::PriceInGems() const { return ProposalManager::Instance()->PriceMoreAmmoInGems(); }

void AmmoPopup::Grant()
{
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (auto* apples = level ? level->Owner()->Get<LevelAppleShoot>() : nullptr)
        apples->SetAppleMissesCount(apples->AppleMissesCount() - OfferedAmount());
}

void AmmoPopup::Withdraw() { ProposalManager::Instance()->SetIsAvalaibleMoreAmmo(false); }
