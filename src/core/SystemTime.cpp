#include "core/SystemTime.h"

#include "engine/Clock.h"

double SystemTime::time() { return static_cast<double>(Clock::NowLocal()) * 1e-7; }

double SystemTime::timeSinceLaunch()
{
    static const double timeAtLaunch = time();
    return time() - timeAtLaunch;
}
