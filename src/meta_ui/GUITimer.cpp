#include "meta_ui/GUITimer.h"

void GUITimer::InitializeTimer(double defaultTimerStartValue, bool isActive)
{
    isTimerActive = isActive;
    timerInSeconds = defaultTimerStartValue;
}

void GUITimer::UpdateTimer(float deltaTime)
{
    if (!isTimerActive || timerInSeconds <= 0)
        return;
    const auto shown = static_cast<int32_t>(timerInSeconds);
    timerInSeconds -= deltaTime;
    if (timerInSeconds <= 0)
    {
        timerInSeconds = 0;
        isTimerActive = false;
        OnTimerChanged(0);
    }
    else if (static_cast<int32_t>(timerInSeconds) != shown)
        OnTimerChanged(shown);
}

void GUITimer::ForceTimeChangeEvent() { OnTimerChanged(static_cast<int32_t>(timerInSeconds)); }
