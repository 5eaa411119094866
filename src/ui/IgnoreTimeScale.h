#pragma once

#include "engine/Component.h"

// Measures its own steps in wall-clock time, which goes on while the game is paused.
class IgnoreTimeScale : public Component
{
public:
    void OnEnable() override;

    double RealTime() const { return realTime; }
    float UpdateRealDeltaTime(); // seconds since the last call, 1 at most

private:
    double realTime = 0, lastRealTime = 0, actual = 0; // actual: what the last steps were rounded off
    bool timeStarted = false;

    REFLECT(IgnoreTimeScale)
};
