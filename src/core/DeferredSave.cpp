#include "core/DeferredSave.h"

#include "core/Scheduler.h"
#include "engine/PreferencesStore.h"

void DeferredSave::Request()
{
    constexpr float delay = 1; // seconds of game time
    if (isTaskLeaving)
        isRequestedAgain = true;
    else
        Scheduler::Instance()->ScheduleMethod(this, {{this, &DeferredSave::Write}}, delay);
}

void DeferredSave::OnAfterFrame()
{
    if (!isWantedAfterFrame || PreferencesStore::IsWriting())
        return;
    isWantedAfterFrame = false;
    PreferencesStore::SaveInBackground();
}

void DeferredSave::Write()
{
    RequestAfterFrame();
    Scheduler::Instance()->UnscheduleAllMethodForTarget(this);
    isTaskLeaving = true;
    Scheduler::Instance()->CallMethodWithDelay(this, {{this, &DeferredSave::TaskHasLeft}}, 0);
}

// The scheduler keeps the finished task of Write until the next update. A request before that would be lost with the
// task, so it is repeated here.
void DeferredSave::TaskHasLeft()
{
    isTaskLeaving = false;
    if (std::exchange(isRequestedAgain, false))
        Request();
}
