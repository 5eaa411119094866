#include "core/GUITimer.h"

std::string GUITimer::Text(int32_t seconds)
{
    const auto twoDigits = [](int32_t value) { return (value < 10 ? ":0" : ":") + std::to_string(value); };
    return std::to_string(seconds / 3600) + twoDigits(seconds / 60 % 60) + twoDigits(seconds % 60);
}

void GUITimer::InitializeTimer(double defaultTimerStartValue, bool isActive)
{
    isTimerActive = isActive;
    timerInSeconds = defaultTimerStartValue;
}

void GUITimer::UpdateTimer(float deltaTime)
{
    if (!isTimerActive || timerInSeconds <= 0)
        return;
    const auto before = static_cast<int32_t>(timerInSeconds);
    timerInSeconds -= deltaTime;
    if (timerInSeconds <= 0)
    {
        timerInSeconds = 0;
        isTimerActive = false;
        OnTimerChanged(0);
    }
    else if (const auto seconds = static_cast<int32_t>(timerInSeconds); seconds != before)
        OnTimerChanged(seconds + 1);
}

void GUITimer::ForceTimeChangeEvent() { OnTimerChanged(static_cast<int32_t>(timerInSeconds)); }
