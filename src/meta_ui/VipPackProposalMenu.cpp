#include "meta_ui/VipPackProposalMenu.h"

static const ProposalCell ADDED(&VipPackProposalMenu::AddTo);

GUIProposalMenu* VipPackProposalMenu::AddTo(InterfaceParts& menu)
{
    return AddCell<VipPackProposalMenu>(menu, ProposalMenuType::VipPack,
                                        {.name = "ui.popup.pack.upgrade.vip.header",
                                         .picture = "ui/symbol-crown",
                                         .effect = EffectType::GUIProposalVipPack});
}
