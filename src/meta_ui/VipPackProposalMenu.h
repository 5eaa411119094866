#pragma once

#include "meta_ui/TimerProposalMenu.h"

// The pack with everything, for a time.
class VipPackProposalMenu : public TimerProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

private:
    REFLECT(VipPackProposalMenu)
};
