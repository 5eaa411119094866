#pragma once

#include "meta_ui/GUIProposalMenu.h"

// An offer that ends: it says when.
class TimerProposalMenu : public GUIProposalMenu
{
public:
    void OnEnable() override;

private:
    void ShowTimeLeft(int32_t seconds);

    REFLECT(TimerProposalMenu)
};
