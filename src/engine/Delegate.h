#pragma once

#include "engine/Ref.h"

#include <array>
#include <cstring>
#include <functional>

// An object and one of its member functions. Compared by both, and silent once the object is destroyed.
template <class... Args>
class Delegate
{
public:
    Delegate() = default;

    template <class T, class Base>
        requires std::is_base_of_v<Base, T>
    Delegate(T* object, void (Base::*method)(Args...)) : owner(object), identity(object)
    {
        using Method = void (T::*)(Args...);
        const Method own = method;
        static_assert(sizeof(own) <= sizeof(bytes));
        std::memcpy(bytes.data(), &own, sizeof(own));
        call = [](Referable* target, const Bytes& stored, Args... args) { Call<T>(target, stored, args...); };
    }

    // Also silent while the component is disabled.
    template <class T, class Base>
    static Delegate WhileEnabled(T* component, void (Base::*method)(Args...))
    {
        Delegate delegate(component, method);
        delegate.call = [](Referable* target, const Bytes& stored, Args... args) {
            if (static_cast<T*>(target)->IsActiveAndEnabled())
                Call<T>(target, stored, args...);
        };
        return delegate;
    }

    Referable* Owner() const { return owner.Get(); }
    bool IsAlive() const { return owner.Get() != nullptr; }

    void operator()(Args... args) const
    {
        if (Referable* target = owner.Get())
            call(target, bytes, args...);
    }

    bool operator==(const Delegate& other) const
    {
        return identity == other.identity && bytes == other.bytes && call == other.call;
    }

private:
    using Bytes = std::array<std::byte, 2 * sizeof(void*)>;

    template <class T>
    static void Call(Referable* target, const Bytes& stored, Args... args)
    {
        void (T::*method)(Args...);
        std::memcpy(&method, stored.data(), sizeof(method));
        (static_cast<T*>(target)->*method)(args...);
    }

    Ref<Referable> owner;
    const Referable* identity = nullptr; // outlives the owner, so that a dying object can still unsubscribe
    Bytes bytes{};
    void (*call)(Referable*, const Bytes&, Args...) = nullptr;
};
