#include "meta_ui/TimePopup.h"

#include "duel/Level.h"
#include "duel/LevelTimer.h"
#include "duel/LevelsManager.h"
#include "progression/ProposalManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::Time, &TimePopup::MakeTemplate);
static const PopupSample ADDED(PopupType::Time, "", nullptr, SamplePlace::Match);

SceneObject* TimePopup::MakeTemplate()
{
    InterfaceParts ui("TimePopup");
    ui.Add<TimePopup>()->AddParts(ui, {.title = "ui.popup.time.header",
                                       .text = "ui.popup.time.text",
                                       .pricePrefix = "ui.proposal.game.time.coins",
                                       .emblem = "popup/time",
                                       .colour = PartColour::Blue});
    return ui.Object();
}

int32_t TimePopup::OfferedAmount() const { return ProposalManager::Instance()->SecondsMoreTime(); }
int32_t TimePopup::PriceInGems() const { return ProposalManager::Instance()->PriceMoreTimeInGems(); }

void TimePopup::Grant()
{
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (auto* timer = level ? level->Owner()->GetInChildren<LevelTimer>() : nullptr)
        timer->AddTime(static_cast<float>(OfferedAmount()));
}

void TimePopup::Withdraw() { ProposalManager::Instance()->SetIsAvalaibleMoreTime(false); }
