#pragma once

#include "meta_ui/GUIProposalMenu.h"

// The menu's offer to try a fighter for one match.
class TryNewProposalMenu : public GUIProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

    void Activate() override;

private:
    REFLECT(TryNewProposalMenu)
};
