#pragma once

#include "core/SingletonComponent.h"
#include "engine/Delegate.h"

#include <functional>
#include <memory>
#include <vector>

// The function that a task calls: a member function or a closure. To unschedule a closure, pass a copy of the same
// ScheduledMethod. A closure may capture the task's target, since no task runs after its target is destroyed.
class ScheduledMethod
{
public:
    ScheduledMethod(Delegate<> method) : method(method) {}
    template <class F>
        requires std::is_invocable_v<F&>
    ScheduledMethod(F closure) : closure(std::make_shared<std::function<void()>>(std::move(closure)))
    {
    }

    void operator()() const
    {
        if (closure)
            (*closure)();
        else
            method();
    }
    bool operator==(const ScheduledMethod&) const = default;

private:
    Delegate<> method;
    std::shared_ptr<std::function<void()>> closure;
};

struct SchedulerTask
{
    Ref<Referable> Target;
    const Referable* TargetIdentity = nullptr; // for comparisons, even while the target is being destroyed
    ScheduledMethod Method;
    float Interval = 0; // seconds: delay of a one-shot task, period of a repeating one
    float Elapsed = 0;
    bool Autoremove = false;
    bool Paused = false;

    float GetRemainingTime() const;
};

// Calls functions after a delay or repeatedly, in scaled time. It checks its tasks once a frame. A delay of 0 means the
// next check, even while the game is paused.
class Scheduler : public SingletonComponent<Scheduler>
{
public:
    using Task = std::shared_ptr<SchedulerTask>;

    Task CallMethodWithDelay(Referable* target, ScheduledMethod method, float delay);
    // Calls the method at regular intervals. If it is already scheduled, it restarts with the new interval.
    void ScheduleMethod(Referable* target, const ScheduledMethod& method, float interval = 0);
    void UnscheduleMethod(Referable* target, const ScheduledMethod& method);
    void UnscheduleAllMethodForTarget(Referable* target);
    void UnscheduleTask(const Task& task);
    void PauseMethod(Referable* target, const ScheduledMethod& method);
    void UnpauseMethod(Referable* target, const ScheduledMethod& method);
    void PauseAllMethodForTarget(Referable* target);
    void UnpauseAllMethodForTarget(Referable* target);

    void OnFrame() override;

private:
    Task Add(Referable* target, ScheduledMethod method, float interval, bool isOneShot);
    template <class Matches, class Change>
    void ForEach(const Matches& matches, const Change& change); // running and new tasks
    void Update(const Task& task);

    std::vector<Task> mSchedulers; // running tasks, the oldest first
    std::vector<Task> addList, removeList; // for the next update

    REFLECT_IN_SOURCE(Scheduler)
};
