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

// A request made between the write and the scheduler's next update would have restarted a task that goes away.
void DeferredSave::TaskHasLeft()
{
    isTaskLeaving = false;
    if (std::exchange(isRequestedAgain, false))
        Request();
}
