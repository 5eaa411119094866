#pragma once

#include "meta_ui/GUIProposalMenu.h"

// A fighter that the player may try for a match.
class TryNewProposalMenu : public GUIProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

    void Activate() override;

private:
    REFLECT(TryNewProposalMenu)
};
