#pragma once

#include "meta_ui/GUIProposalMenu.h"

// Today's gift is waiting.
class DailyGiftProposalMenu : public GUIProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

    void Activate() override;

private:
    REFLECT(DailyGiftProposalMenu)
};

// Three rewards for three videos.
class SuperGiftProposalMenu : public GUIProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

private:
    REFLECT(SuperGiftProposalMenu)
};
