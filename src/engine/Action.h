#pragma once

#include <functional>
#include <utility>

// What is to happen when something is finished. It is called exactly once, even if the asker is gone by then, for it
// may be what unpauses the game: capture Refs and values, never `this`. Calling it again does nothing.
template <class... Args>
class Action
{
public:
    Action() = default;
    Action(std::nullptr_t) {}

    template <class F>
        requires(!std::is_same_v<std::remove_cvref_t<F>, Action> && std::is_invocable_v<F&, Args...>)
    Action(F function) : function(std::move(function))
    {
    }

    Action(Action&& other) noexcept : function(std::exchange(other.function, nullptr)) {}
    Action& operator=(Action&& other) noexcept
    {
        function = std::exchange(other.function, nullptr);
        return *this;
    }

    explicit operator bool() const { return static_cast<bool>(function); }

    void operator()(Args... args)
    {
        if (auto once = std::exchange(function, nullptr))
            once(args...);
    }

private:
    std::function<void(Args...)> function;
};
