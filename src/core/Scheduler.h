#pragma once

#include "core/SingletonComponent.h"
#include "engine/Delegate.h"

#include <functional>
#include <memory>
#include <vector>

// What a task calls: a member function, which can be found again, or a closure, which equals only itself. A closure may
// capture its target's `this`: a task is silent once its target is gone.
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
    const Referable* TargetIdentity = nullptr; // compares even while the target is being destroyed
    ScheduledMethod Method;
    float Interval = 0; // seconds: delay of a one-shot task, period of a repeating one
    float Elapsed = 0;
    bool Autoremove = false;
    bool Paused = false;

    float GetRemainingTime() const;
};

// Calls things later, once a frame, in scaled time. A delay of 0 is the next frame, also while the game is paused.
class Scheduler : public SingletonComponent<Scheduler>
{
public:
    using Task = std::shared_ptr<SchedulerTask>;

    Task CallMethodWithDelay(Referable* target, ScheduledMethod method, float delay);
    void ScheduleMethod(Referable* target, const ScheduledMethod& method, float interval = 0); // again: restarts it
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
    void ForEach(const Matches& matches, const Change& change); // live and new tasks
    void Update(const Task& task);

    std::vector<Task> mSchedulers; // live, in firing order
    std::vector<Task> addList, removeList; // for the next update

    REFLECT_IN_SOURCE(Scheduler)
};
