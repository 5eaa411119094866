#pragma once

#include "meta_ui/TimerProposalMenu.h"

// The menu's offer of the VIP pack.
class VipPackProposalMenu : public TimerProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

private:
    REFLECT(VipPackProposalMenu)
};
