#include "engine/Routine.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"

#include <exception>
#include <utility>

struct Routine::State
{
    std::coroutine_handle<promise_type> coroutine; // none once it has ended
    Component* owner = nullptr;                    // valid as long as the coroutine exists
    bool isInside = true;                          // its code is running now
    bool isStopped = false;                        // stopped while isInside: ends at its next wait

    // What the routine waits for
    int64_t frame = 0; // IsDue requires a later frame than this
    bool isForEndOfFrame = false;
    double time = 0, unscaledTime = 0;
    std::function<bool()> condition;
    std::shared_ptr<State> other;

    bool MayGoOn() const { return !isStopped && !owner->IsDestroyed() && owner->Owner()->IsActive(); }
    bool IsDue() const
    {
        // Times are sums of rounded frame lengths, but 50 steps of 0.02 s must count as a second.
        constexpr double tolerance = 0.0005;
        return frame < Clock::FrameNumber() && time <= Clock::Time() + tolerance &&
               unscaledTime <= Clock::UnscaledTime() + tolerance && (!condition || condition());
    }
};

// In the order of their start. Ended ones are removed when no loop is running over the list.
std::vector<std::shared_ptr<Routine::State>> RoutineRunner::routines;
static int passes = 0;
static int64_t lastEndOfFrame = -1;

bool Routine::IsRunning() const { return state && state->coroutine && !state->isStopped; }

void Routine::Stop()
{
    if (state)
        RoutineRunner::End(*state);
}

std::shared_ptr<Routine::State> RoutineRunner::Begin(std::coroutine_handle<Routine::promise_type> coroutine,
                                                     Component* owner)
{
    auto state = std::make_shared<Routine::State>();
    state->coroutine = coroutine;
    state->owner = owner;
    owner->hasRoutines = true;
    routines.push_back(state);
    return state;
}

void RoutineRunner::End(Routine::State& routine)
{
    if (routine.isInside)
        routine.isStopped = true;
    else if (routine.coroutine)
        std::exchange(routine.coroutine, nullptr).destroy();
}

void RoutineRunner::Resume(Routine::State& routine)
{
    routine.isInside = true;
    routine.condition = nullptr;
    routine.coroutine.resume();
}

void RoutineRunner::ResumeDue(bool isEndOfFrame)
{
    ++passes;
    const auto resumeWhere = [](const auto& isDue) {
        bool isAnyResumed = false;
        for (size_t i = 0; i < routines.size(); ++i)
            if (const auto routine = routines[i]; routine->coroutine && !routine->isInside && isDue(*routine))
            {
                Resume(*routine);
                isAnyResumed = true;
            }
        return isAnyResumed;
    };

    resumeWhere([isEndOfFrame](const Routine::State& routine) {
        return !routine.other && routine.isForEndOfFrame == isEndOfFrame && routine.IsDue();
    });
    // Resumes routines whose awaited routine has ended. They may end too, so this is repeated.
    while (resumeWhere([](const Routine::State& routine) { return routine.other && !routine.other->coroutine; }))
    {
    }

    if (--passes == 0)
        std::erase_if(routines, [](const auto& routine) { return !routine->coroutine; });
}

void RoutineRunner::ResumeFrame() { ResumeDue(false); }

void RoutineRunner::ResumeEndOfFrame()
{
    lastEndOfFrame = Clock::FrameNumber();
    ResumeDue(true);
}

void RoutineRunner::StopAllOf(const Component* component)
{
    for (size_t i = 0; i < routines.size(); ++i)
        if (const auto routine = routines[i]; routine->coroutine && routine->owner == component)
            End(*routine);
}

void RoutineRunner::StopAll()
{
    for (size_t i = 0; i < routines.size(); ++i)
        End(*std::shared_ptr(routines[i]));
    if (passes == 0)
        routines.clear();
    lastEndOfFrame = -1; // since FrameLoop::Start resets the frame number
}

void Routine::Wait::await_suspend(std::coroutine_handle<>) const
{
    state->isInside = false;
    if (!state->MayGoOn())
        RoutineRunner::End(*state); // destroys the coroutine, and this Wait with it
}

Routine::promise_type::~promise_type() { state->coroutine = nullptr; }

void Routine::promise_type::unhandled_exception()
{
    const SceneObject* object = state->owner->Owner();
    try
    {
        throw;
    }
    catch (const std::exception& error)
    {
        Log::Error(std::string("a routine ended with an exception: ") + error.what(), object);
    }
    catch (...)
    {
        Log::Error("a routine ended with an exception", object);
    }
}

Routine::Wait Routine::promise_type::WaitUntil(double time, double unscaledTime)
{
    state->frame = Clock::FrameNumber();
    state->isForEndOfFrame = false;
    state->time = time;
    state->unscaledTime = unscaledTime;
    state->other = nullptr;
    return {state.get()};
}

Routine::Wait Routine::promise_type::await_transform(NextFrame) { return WaitUntil(0, 0); }

Routine::Wait Routine::promise_type::await_transform(Seconds wait)
{
    return WaitUntil(Clock::Time() + wait.seconds, 0);
}

Routine::Wait Routine::promise_type::await_transform(UnscaledSeconds wait)
{
    return WaitUntil(0, Clock::UnscaledTime() + wait.seconds);
}

Routine::Wait Routine::promise_type::await_transform(Until wait)
{
    state->condition = std::move(wait.isTrue);
    return WaitUntil(0, 0);
}

Routine::Wait Routine::promise_type::await_transform(EndOfFrame)
{
    const Wait wait = WaitUntil(0, 0);
    state->isForEndOfFrame = true;
    state->frame = lastEndOfFrame; // resumes at the end of this frame, or of the next one if this end has already begun
    return wait;
}

Routine::Wait Routine::promise_type::await_transform(const Routine& other)
{
    Wait wait = WaitUntil(0, 0);
    state->other = other.state;
    // No wait if `other` has ended, unless this routine has been stopped, which takes effect at a wait.
    wait.isOver = (!other.state || !other.state->coroutine) && state->MayGoOn();
    return wait;
}
