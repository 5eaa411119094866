#include "meta_ui/PackProposalMenu.h"

#include "progression/ShopItemPack.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"

static const ProposalCell ADDED(&PackProposalMenu::AddTo);

GUIProposalMenu* PackProposalMenu::AddTo(InterfaceParts& menu)
{
    return AddCell<PackProposalMenu>(
        menu, ProposalMenuType::BuyPack,
        {.picture = "treasure/chest-royal", .effect = EffectType::GUIProposalCharactersPack});
}

void PackProposalMenu::Activate()
{
    TimerProposalMenu::Activate();
    const ShopItemPack* pack = ProposalManager::Instance()->BuyPack();
    if (!pack)
        return;
    nameLabel->SetText(pack->LocalizedDescription());
    if (const int32_t icon = pack->IconSpriteID(); icon >= 0)
        picture->SetSprite(picture->Collection(), icon);
}
