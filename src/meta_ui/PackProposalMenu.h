#pragma once

#include "meta_ui/TimerProposalMenu.h"

// Several fighters at once, for a time.
class PackProposalMenu : public TimerProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

    void Activate() override;

private:
    REFLECT(PackProposalMenu)
};
