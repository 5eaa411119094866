#pragma once

#include "engine/Event.h"

#include <cstdint>
#include <string>

// A countdown. Its owner moves it on in each frame, by unscaled time, so that it runs in a pause too.
class GUITimer
{
public:
    Event<int32_t> OnTimerChanged; // the whole seconds left; 0 at the end

    static std::string Text(int32_t seconds); // "1:02:05"

    void InitializeTimer(double defaultTimerStartValue, bool isTimerActive);
    void UpdateTimer(float deltaTime);
    void ForceTimeChangeEvent(); // for whoever has just begun to listen

    float TimerInSeconds() const { return static_cast<float>(timerInSeconds); }
    void SetTimerInSeconds(double seconds) { timerInSeconds = seconds; }
    bool IsTimerActive() const { return isTimerActive; }
    void SetIsTimerActive(bool value) { isTimerActive = value; }

private:
    double timerInSeconds = 0; // frames are short beside weeks
    bool isTimerActive = false;
};
