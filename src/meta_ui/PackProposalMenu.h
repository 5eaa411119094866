#pragma once

#include "meta_ui/TimerProposalMenu.h"

// The menu's offer of a pack of fighters.
class PackProposalMenu : public TimerProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

    void Activate() override;

private:
    REFLECT(PackProposalMenu)
};
