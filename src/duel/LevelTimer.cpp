#include "duel/LevelTimer.h"

void LevelTimer::AddTime(float seconds)
{
    if (!(seconds > 0))
        return;
    time += seconds;
    OnTimeAdd();
}

void LevelTimer::UpdateTimer(float deltaTime, Action<> whenOver)
{
    if (time <= 0)
        return;
    time -= deltaTime;
    if (time <= 0)
    {
        time = 0;
        whenOver();
    }
    OnTimerChanged(time);
}
