#include "meta_ui/FreeGemsBadge.h"

#include "core/CustomPlayerPrefs.h"
#include "engine/Clock.h"
#include "progression/PlayerClock.h"
#include "progression/StatisticsManager.h"
#include "render/FlatTextMesh.h"
#include "ui/InterfaceParts.h"

void FreeGemsBadge::AddTo(InterfaceParts& ui)
{
    auto* mark = ui.Add<FreeGemsBadge>();
    mark->badge = ui.Badge({956, 22})->GetTransform()->Parent()->Object();
}

void FreeGemsBadge::OnEnable()
{
    ListenWhileEnabled(timer.OnTimerChanged, &FreeGemsBadge::Timer_OnTimerChanged);
    Update();
}

void FreeGemsBadge::OnFrame() { timer.UpdateTimer(Clock::UnscaledDeltaTime()); }

void FreeGemsBadge::Update()
{
    constexpr int32_t firstOnes = 2; // come without a wait
    if (StatisticsManager::Instance()->FreeGemsReceived() >= firstOnes)
    {
        const int64_t now = PlayerClock::Now(), end = CustomPlayerPrefs::GetDateTime("free_gems_timer_ended", now);
        timer.InitializeTimer(static_cast<double>(end - now) / PlayerClock::second, end > now);
    }
    badge->SetActive(!timer.IsTimerActive());
}

void FreeGemsBadge::Timer_OnTimerChanged(int32_t secondsLeft)
{
    if (secondsLeft == 0)
        Update();
}
