#pragma once

#include <memory>
#include <type_traits>
#include <utility>

// A callback for the end of an operation. It may be called after the object that passed it has been destroyed, so
// capture Refs and values, never `this`. Only the first call has an effect.
template <class... Args>
class Action
{
public:
    Action() = default;
    Action(std::nullptr_t) {}

    template <class F>
        requires(!std::is_same_v<std::remove_cvref_t<F>, Action> && std::is_invocable_v<F&, Args...>)
    Action(F function) : function(std::make_unique<Closure<F>>(std::move(function)))
    {
    }

    explicit operator bool() const { return static_cast<bool>(function); }

    void operator()(Args... args)
    {
        if (const auto once = std::exchange(function, nullptr))
            once->Call(args...);
    }

private:
    // Unlike a std::function, it can hold a closure that can't be copied, for example one that holds another Action.
    struct Function
    {
        virtual ~Function() = default;
        virtual void Call(Args... args) = 0;
    };
    template <class F>
    struct Closure final : Function
    {
        explicit Closure(F closure) : closure(std::move(closure)) {}
        void Call(Args... args) override { closure(args...); }
        F closure;
    };

    std::unique_ptr<Function> function;
};
