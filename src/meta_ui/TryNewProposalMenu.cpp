#include "meta_ui/TryNewProposalMenu.h"

#include "meta_ui/GUICharacter.h"
#include "progression/ShopItemCharacter.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "session/ObjectsSpawner.h"

static const ProposalCell ADDED(&TryNewProposalMenu::AddTo);

GUIProposalMenu* TryNewProposalMenu::AddTo(InterfaceParts& menu)
{
    return AddCell<TryNewProposalMenu>(menu, ProposalMenuType::TryNew,
                                       {.text = "ui.offer.try.ready",
                                        .picture = "ui/badge-usual",
                                        .pictureScale = 1.5f,
                                        .sign = "ui/symbol-video",
                                        .effect = EffectType::GUIProposalTryCharacter});
}

void TryNewProposalMenu::Activate()
{
    GUIProposalMenu::Activate();
    const ShopItemCharacter* item = ProposalManager::Instance()->TryCharacter();
    if (!item)
        return;
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    nameLabel->SetText(spawner->GetCharacterLocalizedName(item->BaseNameType()));
    if (const GUICharacter* figure = spawner->GetGUICharacter(item->BaseNameType()))
        picture->SetSprite(figure->RouletteSpriteCollectionsData(), figure->IconShopName());
}
