#pragma once

#include "engine/Component.h"

// Measures time that also passes while the game is paused.
class IgnoreTimeScale : public Component
{
public:
    void OnEnable() override;

    double RealTime() const { return realTime; }
    float UpdateRealDeltaTime(); // seconds since the last call or OnEnable(), 1 at most

private:
    double realTime = 0, lastRealTime = 0, actual = 0; // actual: the remainder of the last rounding
    bool timeStarted = false;

    REFLECT(IgnoreTimeScale)
};
