#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Event.h"

// The countdown of the birds hunt.
class LevelTimer : public Component
{
public:
    static inline Event<float> OnTimerChanged; // seconds left
    static inline Event<> OnTimeAdd;

    void OnCreate() override { OnTimerChanged(time); }
    void AddTime(float seconds);
    void UpdateTimer(float deltaTime, Action<> whenOver); // calls whenOver when the time runs out
    float Time() const { return time; }

private:
    float time = 60; // seconds left

    REFLECT(LevelTimer, time)
};
