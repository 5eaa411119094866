#include "meta_ui/RevievePopup.h"

#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Mode.h"
#include "fighters/Character.h"
#include "meta_ui/GUICharacter.h"
#include "progression/ProposalManager.h"
#include "render/FlatBaseSprite.h"
#include "session/ObjectsSpawner.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::Revieve, &RevievePopup::MakeTemplate);
static const PopupSample ADDED(PopupType::Revieve, "", nullptr, SamplePlace::Match);

SceneObject* RevievePopup::MakeTemplate()
{
    InterfaceParts ui("RevievePopup");
    auto* popup = ui.Add<RevievePopup>();
    InterfaceParts offer = popup->AddParts(ui, {.title = "ui.popup.revive.header",
                                                .text = "ui.popup.revive.text",
                                                .pricePrefix = "ui.proposal.game.revieve.coins",
                                                .emblem = "popup/revive",
                                                .colour = PartColour::Red});
    popup->head = offer.Picture(emblemMiddle, "popup/revive");
    return ui.Object();
}

static Level* CurrentLevel() { return LevelsManager::Instance()->CurrentLevel(); }
static bool IsTournament() { return Mode::Current().isLadder; }

void RevievePopup::OnEnable()
{
    MatchOfferPopup::OnEnable();
    const Level* level = CurrentLevel();
    if (!level)
        return;
    const GUICharacter* figure =
        ObjectsSpawner::Instance()->GetGUICharacter(level->CharacterFirst()->CharacterNameType());
    head->SetSprite(figure->RouletteSpriteCollectionsData(), figure->IconPopupName());
}

int32_t RevievePopup::OfferedAmount() const
{
    return IsTournament() ? ProposalManager::Instance()->PercentMoreLifeTournament()
                          : ProposalManager::Instance()->PercentMoreLife();
}

int32_t RevievePopup::PriceInGems() const
{
    return IsTournament() ? ProposalManager::Instance()->PriceMoreLifeTournamentInGems()
                          : ProposalManager::Instance()->PriceMoreLifeInGems();
}

// The computer aims worse for some throws afterwards, so that the new life isn't too short.
void RevievePopup::Grant()
{
    const Level* level = CurrentLevel();
    if (!level)
        return;
    level->CharacterFirst()->Revive(OfferedAmount());
    level->CharacterSecond()->SetShotsCountWithIndividualHittingAfterRevieve(
        ProposalManager::Instance()->ShotsCountAfterMoreLifeWithIndividualHitting());
}

void RevievePopup::Withdraw() { ProposalManager::Instance()->SetIsAvalaibleMoreLife(false); }
