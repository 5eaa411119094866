#pragma once

#include "meta_ui/GUIProposalMenu.h"

// The main menu's offer of today's gift.
class DailyGiftProposalMenu : public GUIProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

    void Activate() override;

private:
    REFLECT(DailyGiftProposalMenu)
};

// The main menu's offer of the super gift: three rewards for three videos.
class SuperGiftProposalMenu : public GUIProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

private:
    REFLECT(SuperGiftProposalMenu)
};
