#pragma once

#include "meta_ui/GUIProposalMenu.h"

// Offers something for a limited time, and shows the time left.
class TimerProposalMenu : public GUIProposalMenu
{
public:
    void OnEnable() override;

private:
    void ShowTimeLeft(int32_t seconds);

    REFLECT(TimerProposalMenu)
};
