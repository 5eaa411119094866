/*
 * Runs delayed and repeating calls from OnFrame. Other methods put new tasks in addList and
 * finished ones in removeList, or change a task's fields in place. OnFrame merges both lists into
 * mSchedulers, drops tasks whose target is gone, and then lets Update advance each remaining task
 * and call its method when its interval is over.
 */
#include "core/Scheduler.h"

#include "engine/Clock.h"

#include <algorithm>

REFLECT_FIELDS(Scheduler)

// Tasks are added and removed at the next update, so callbacks may schedule and unschedule. Until then, ScheduleMethod
// can't restart a method that was just unscheduled.

float SchedulerTask::GetRemainingTime() const { return std::clamp(Interval - Elapsed, 0.0f, Interval); }

static auto OfTarget(const Referable* target)
{
    return [target](const SchedulerTask& task) { return task.TargetIdentity == target; };
}

static auto OfPair(const Referable* target, const ScheduledMethod& method)
{
    // Keeps a reference to the method, so the matcher must not outlive the caller's argument. The
    // test of task.Target leaves out tasks whose target is gone.
    return [target, &method](const SchedulerTask& task) {
        return task.TargetIdentity == target && task.Target && task.Method == method;
    };
}

template <class Matches, class Change>
void Scheduler::ForEach(const Matches& matches, const Change& change)
{
    // Includes addList, so a task can be changed or unscheduled before its first update. The
    // change must not call Add, which would grow a list during the loop.
    for (const std::vector<Task>* list : {&mSchedulers, &addList})
        for (const Task& task : *list)
            if (matches(*task))
                change(task);
}

Scheduler::Task Scheduler::Add(Referable* target, ScheduledMethod method, float interval, bool isOneShot)
{
    addList.push_back(std::make_shared<SchedulerTask>(SchedulerTask{
        .Target = target,
        .TargetIdentity = target,
        .Method = std::move(method),
        .Interval = interval,
        .Autoremove = isOneShot,
    }));
    return addList.back();
}

Scheduler::Task Scheduler::CallMethodWithDelay(Referable* target, ScheduledMethod method, float delay)
{
    return Add(target, std::move(method), delay, true);
}

void Scheduler::ScheduleMethod(Referable* target, const ScheduledMethod& method, float interval)
{
    bool isKnown = false;
    ForEach(OfPair(target, method), [&](const Task& task) {
        CustomDebug::Log("Scheduler: update interval for mathod from: " + std::to_string(task->Interval) +
                         " to: " + std::to_string(interval));
        // Paused is left alone, so a paused task stays paused with its new interval.
        task->Interval = interval;
        task->Elapsed = 0;
        isKnown = true;
    });
    if (!isKnown)
        Add(target, method, interval, false);
}

void Scheduler::UnscheduleMethod(Referable* target, const ScheduledMethod& method)
{
    ForEach(OfPair(target, method), [this](const Task& task) { UnscheduleTask(task); });
}

void Scheduler::UnscheduleAllMethodForTarget(Referable* target)
{
    ForEach(OfTarget(target), [this](const Task& task) { UnscheduleTask(task); });
}

void Scheduler::UnscheduleTask(const Task& task) { removeList.push_back(task); }

void Scheduler::PauseMethod(Referable* target, const ScheduledMethod& method)
{
    ForEach(OfPair(target, method), [](const Task& task) { task->Paused = true; });
}

void Scheduler::UnpauseMethod(Referable* target, const ScheduledMethod& method)
{
    ForEach(OfPair(target, method), [](const Task& task) { task->Paused = false; });
}

void Scheduler::PauseAllMethodForTarget(Referable* target)
{
    ForEach(OfTarget(target), [](const Task& task) { task->Paused = true; });
}

void Scheduler::UnpauseAllMethodForTarget(Referable* target)
{
    ForEach(OfTarget(target), [](const Task& task) { task->Paused = false; });
}

void Scheduler::OnFrame()
{
    mSchedulers.insert(mSchedulers.end(), addList.begin(), addList.end());
    addList.clear();
    // Runs after the merge, so a task that was added and unscheduled since the last update is
    // removed without being called. A task that is listed twice is simply not found the second
    // time.
    for (const Task& task : removeList)
        if (const auto found = std::find(mSchedulers.begin(), mSchedulers.end(), task); found != mSchedulers.end())
            mSchedulers.erase(found);
    removeList.clear();
    std::erase_if(mSchedulers, [](const Task& task) { return !task->Target; });

    // Callbacks don't change mSchedulers, so this loop is safe.
    for (const Task& task : mSchedulers)
        Update(task);
}

// Calls the method at most once, however many intervals have passed.
void Scheduler::Update(const Task& task)
{
    // The target is tested again because a callback earlier in the same loop may have destroyed
    // it. A paused task gains no time and later continues where it stopped.
    if (!task->Target || task->Paused)
        return;
    task->Elapsed += Clock::DeltaTime();
    if (task->Elapsed < task->Interval)
        return;
    // Keeps the surplus: with an interval of 1 and 1.25 elapsed, 0.25 counts towards the next
    // call. It comes before the call, so that a callback that reschedules its own method really
    // restarts from 0.
    task->Elapsed -= task->Interval;
    task->Method();
    if (task->Autoremove)
        UnscheduleTask(task);
}
