#pragma once

#include "engine/Ref.h"

#include <array>
#include <cstring>
#include <functional>

// A Delegate without its argument types. It can be stored and compared, but not called.
class AnyDelegate
{
public:
    Referable* Owner() const { return owner.Get(); }
    bool IsAlive() const { return owner.Get() != nullptr; }
    bool operator==(const AnyDelegate& other) const
    {
        return identity == other.identity && bytes == other.bytes && call == other.call;
    }

protected:
    using Bytes = std::array<std::byte, 2 * sizeof(void*)>;

    AnyDelegate() = default;
    explicit AnyDelegate(Referable* object) : owner(object), identity(object) {}

    Ref<Referable> owner;
    const Referable* identity = nullptr; // stays set while the object is destroyed, so that it can still unsubscribe
    Bytes bytes{}; // the pointer to the member function
    void (*call)() = nullptr;
};

// An object and one of its member functions. A call does nothing once the object is destroyed.
template <class... Args>
class Delegate : public AnyDelegate
{
public:
    Delegate() = default;
    explicit Delegate(const AnyDelegate& kept) : AnyDelegate(kept) {} // `kept` must have the same argument types

    template <class T, class Base>
        requires std::is_base_of_v<Base, T>
    Delegate(T* object, void (Base::*method)(Args...)) : AnyDelegate(object)
    {
        using Method = void (T::*)(Args...);
        const Method own = method;
        static_assert(sizeof(own) <= sizeof(bytes));
        std::memcpy(bytes.data(), &own, sizeof(own));
        call = reinterpret_cast<void (*)()>(&Call<T>);
    }

    // A call does nothing while the component is disabled.
    template <class T, class Base>
    static Delegate WhileEnabled(T* component, void (Base::*method)(Args...))
    {
        Delegate delegate(component, method);
        delegate.call = reinterpret_cast<void (*)()>(&CallWhileEnabled<T>);
        return delegate;
    }

    void operator()(Args... args) const
    {
        if (Referable* target = owner.Get())
            reinterpret_cast<void (*)(Referable*, const Bytes&, Args...)>(call)(target, bytes, args...);
    }

private:
    template <class T>
    static void Call(Referable* target, const Bytes& stored, Args... args)
    {
        void (T::*method)(Args...);
        std::memcpy(&method, stored.data(), sizeof(method));
        (static_cast<T*>(target)->*method)(args...);
    }
    template <class T>
    static void CallWhileEnabled(Referable* target, const Bytes& stored, Args... args)
    {
        if (static_cast<T*>(target)->IsActiveAndEnabled())
            Call<T>(target, stored, args...);
    }
};
