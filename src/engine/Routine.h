#pragma once

#include "engine/Component.h"

#include <concepts>
#include <coroutine>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

// A function that may take several frames: a coroutine, usually a member function of a component.
//
//     Routine Freeze::Play(Ref<Character> victim)
//     {
//         victim->PlayAnimation("freeze");
//         co_await Seconds(1.5f);
//         if (victim) ...
//     }
//
// Calling it runs it to its first wait at once. It ends early if its component is destroyed, its object is deactivated
// or Stop() is called. Parameters must be Refs or values, since the caller's variables may be gone when it resumes.
class Routine
{
public:
    struct promise_type;

    Routine() = default;
    bool IsRunning() const;
    void Stop();

private:
    friend class RoutineRunner;
    struct State; // outlives the coroutine, so that old Routine objects stay valid
    struct Wait;
    explicit Routine(std::shared_ptr<State> state) : state(std::move(state)) {}

    std::shared_ptr<State> state;
};

// What a routine can wait for, besides another routine. A wait of 0 seconds resumes in the next frame.
struct NextFrame
{
};
struct EndOfFrame // after drawing
{
};
struct Seconds // scaled time
{
    float seconds;
};
struct UnscaledSeconds
{
    float seconds;
};
struct Until // checked once per frame
{
    std::function<bool()> isTrue;
};

class RoutineRunner
{
public:
    static void ResumeFrame();      // between OnFrame and OnAfterFrame
    static void ResumeEndOfFrame(); // after drawing
    static void StopAllOf(const Component* component);
    static void StopAll();

private:
    friend struct Routine::promise_type;
    friend class Routine;
    friend struct Routine::Wait;
    static std::vector<std::shared_ptr<Routine::State>> routines;
    static void ResumeDue(bool isEndOfFrame);
    static void Resume(Routine::State& routine);
    static void End(Routine::State& routine);
    static std::shared_ptr<Routine::State> Begin(std::coroutine_handle<Routine::promise_type> coroutine,
                                                 Component* owner);
};

// The awaiter that each co_await in a routine creates.
struct Routine::Wait
{
    Routine::State* state;
    bool isOver = false;

    bool await_ready() const noexcept { return isOver; }
    void await_suspend(std::coroutine_handle<>) const;
    void await_resume() const noexcept {}
};

struct Routine::promise_type
{
    // The compiler constructs the promise from the coroutine's arguments, of which the component (*this) is the first.
    template <class Self, class... Args>
        requires std::derived_from<std::remove_cvref_t<Self>, Component>
    promise_type(Self& self, Args&&...)
        : state(RoutineRunner::Begin(std::coroutine_handle<promise_type>::from_promise(*this), &self))
    {
    }
    ~promise_type();

    Routine get_return_object() { return Routine(state); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    Wait await_transform(NextFrame);
    Wait await_transform(EndOfFrame);
    Wait await_transform(Seconds wait);
    Wait await_transform(UnscaledSeconds wait);
    Wait await_transform(Until wait);
    Wait await_transform(const Routine& other); // until `other` has ended; no wait if it already has

    static void* operator new(size_t size) { return Pool::Take(size); }
    static void operator delete(void* memory, size_t size) { Pool::Give(memory, size); }

private:
    Wait WaitUntil(double time, double unscaledTime); // until both times have passed

    std::shared_ptr<State> state;
};
