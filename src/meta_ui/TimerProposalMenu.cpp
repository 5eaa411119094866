#include "meta_ui/TimerProposalMenu.h"

#include "render/FlatTextMesh.h"

void TimerProposalMenu::OnEnable()
{
    GUIProposalMenu::OnEnable();
    const GUITimer& timer = ProposalManager::Instance()->ProposalTimer();
    ListenWhileEnabled(ProposalManager::Instance()->ProposalTimer().OnTimerChanged, &TimerProposalMenu::ShowTimeLeft);
    ShowTimeLeft(static_cast<int32_t>(timer.TimerInSeconds()));
}

void TimerProposalMenu::ShowTimeLeft(int32_t seconds) { textLabel->SetText(GUITimer::Text(seconds)); }
