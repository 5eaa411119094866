#include "ui/IgnoreTimeScale.h"

#include "engine/Clock.h"

#include <algorithm>
#include <cmath>

void IgnoreTimeScale::OnEnable()
{
    timeStarted = true;
    lastRealTime = Clock::UnscaledTime();
}

float IgnoreTimeScale::UpdateRealDeltaTime()
{
    constexpr double unit = 0.00001, longestStep = 1; // seconds
    realTime = Clock::UnscaledTime();
    double timeDelta = 0;
    if (timeStarted)
    {
        const double passed = std::max(0.0, realTime - lastRealTime) + actual;
        timeDelta = std::floor(passed / unit) * unit;
        actual = passed - timeDelta;
    }
    timeStarted = true;
    lastRealTime = realTime;
    return static_cast<float>(std::min(timeDelta, longestStep));
}
