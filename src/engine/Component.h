#pragma once

#include "engine/Event.h"
#include "engine/Pool.h"
#include "engine/Ref.h"
#include "engine/Reflect.h"

#include <typeinfo>

class Collider;
class Component;
class SceneObject;
class Transform;
struct Collision;

// Information about a component class, collected when it is first needed.
struct ComponentType
{
    uint32_t id;
    std::string_view name;
    Component* (*construct)();
    ReflectedPart (*fields)(Component*);
    const MethodTable* methods;
    mutable const class FieldCopier* copier; // created when a component of this class is first copied
    uint32_t calls; // bits: the callbacks in Call that the class overrides

    enum Call : uint32_t
    {
        Create,
        Enable,
        FirstFrame,
        FixedStep,
        Frame,
        AfterFrame,
        Disable,
        Destroy,
        Contact, // any of the collision and trigger callbacks
        CallCount
    };
    static constexpr uint32_t anyFrame = 1u << FirstFrame | 1u << FixedStep | 1u << Frame | 1u << AfterFrame;
    bool Overrides(Call call) const { return calls >> call & 1; }

    template <class T>
    static const ComponentType& Of();

    static uint32_t NextId();
};

// For each component class, the offset of a certain base class within its objects.
class PartOffsets
{
public:
    static constexpr ptrdiff_t unknown = PTRDIFF_MIN, none = PTRDIFF_MAX;

    ptrdiff_t& Of(const ComponentType& type)
    {
        if (type.id >= offsets.size())
            MakeRoom(type.id);
        return offsets[type.id];
    }

private:
    void MakeRoom(uint32_t id);
    std::vector<ptrdiff_t> offsets;
};

// Behaviour of a scene object. Life cycle: constructor, template values, OnCreate, OnEnable, OnFirstFrame, steps and
// frames, OnDisable, OnDestroy. OnCreate, OnEnable and OnDisable run immediately, inside the call that causes them. In
// each step and frame, components are called in the order of their creation.
class Component : public Referable
{
public:
    ~Component() override;

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnFirstFrame() {} // before its first step or frame
    virtual void OnFixedStep() {}  // every 0.02 s of scaled time, before physics
    virtual void OnFrame() {}
    virtual void OnAfterFrame() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {} // only if OnCreate was called

    // Called after the physics step, for components on the collider's object and on its rigid body's object.
    virtual void OnCollisionEnter(const Collision&) {}
    virtual void OnCollisionStay(const Collision&) {}
    virtual void OnCollisionExit(const Collision&) {}
    virtual void OnTriggerEnter(Collider* /*other*/) {}
    virtual void OnTriggerStay(Collider* /*other*/) {}
    virtual void OnTriggerExit(Collider* /*other*/) {}

    virtual void OnApplicationPause(bool /*isPaused*/) {}
    virtual void OnApplicationFocus(bool /*hasFocus*/) {}
    virtual void OnApplicationQuit() {}

    SceneObject* Owner() const { return owner; }
    Transform* GetTransform() const;

    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool value);
    bool IsActiveAndEnabled() const { return isRunning; } // enabled, and its object active in the scene

    // Destroys only this component, not its object.
    void Destroy();
    void StopAllRoutines();

    // Calls a method that its class lists in REFLECT_METHODS; false if there is none of that name.
    bool CallMethod(std::string_view methodName);

    const ComponentType& GetType() const { return *type; }
    uint32_t CreationNumber() const { return creationNumber; }

    // This component as a T, which may be a class or an interface; none if it isn't a T.
    template <class T>
    T* As()
    {
        if constexpr (std::is_same_v<T, Component>)
            return this;
        else
        {
            // T lies at the same offset in all objects of a component class, so the costly cast runs once per class.
            static PartOffsets offsets;
            ptrdiff_t& offset = offsets.Of(*type);
            if (offset == PartOffsets::unknown)
            {
                T* part = dynamic_cast<T*>(this);
                offset =
                    part ? reinterpret_cast<std::byte*>(part) - reinterpret_cast<std::byte*>(this) : PartOffsets::none;
            }
            return offset == PartOffsets::none ? nullptr
                                               : reinterpret_cast<T*>(reinterpret_cast<std::byte*>(this) + offset);
        }
    }

    static void* operator new(size_t size) { return Pool::Take(size); }
    static void operator delete(void* memory, size_t size) { Pool::Give(memory, size); }

protected:
    Component() = default;

    // Calls the method whenever the event is raised while this component is enabled. There is no need to unsubscribe.
    // Calling this again doesn't subscribe twice, so it may be called in OnEnable.
    template <class... Args, class T>
    void ListenWhileEnabled(Event<Args...>& event, void (T::*method)(Args...))
    {
        const auto handler = Delegate<Args...>::WhileEnabled(static_cast<T*>(this), method);
        event -= handler;
        event += handler;
    }

private:
    friend class ComponentCalls;
    friend class PhysicsWorld;
    friend class RoutineRunner;
    friend class Scene;
    friend class SceneObject;
    friend class TreeCopy;

    void Create(); // calls OnCreate, but only once
    void UpdateRunning(); // call it after isEnabled or the object's activity has changed
    void End()
    {
        EndRefs();
        if (type->calls & (ComponentType::anyFrame | 1u << ComponentType::Destroy))
            AwaitEndOfFrame();
    }
    void AwaitEndOfFrame(); // schedules OnDestroy, and the removal from the lists in Scene.cpp

    const ComponentType* type = nullptr;
    SceneObject* owner = nullptr;
    Component* next = nullptr; // on the same object
    uint32_t creationNumber = 0;
    bool isEnabled = true;
    bool isCreated = false;
    bool isRunning = false;
    bool awaitsFirstFrame = false;
    bool hadFirstFrame = false;
    bool hasRoutines = false;
};

template <class T>
const ComponentType& ComponentType::Of()
{
    if constexpr (requires { ComponentTypeInSource(static_cast<T*>(nullptr), AskedBy<T>{}); })
        return ComponentTypeInSource(static_cast<T*>(nullptr), AskedBy<T>{});
    else
        return MakeComponentType<T>();
}

// The callbacks that T or one of its bases overrides, as bits. If no class overrides OnCreate, the type of &T::OnCreate
// still names Component.
template <class T>
consteval uint32_t OverriddenCalls()
{
    using Usual = void (Component::*)();
    using Contact = void (Component::*)(const Collision&);
    using Trigger = void (Component::*)(Collider*);
    uint32_t calls = 0;
    const auto note = [&calls](bool isInherited, ComponentType::Call call) { calls |= isInherited ? 0 : 1u << call; };
    note(std::is_same_v<decltype(&T::OnCreate), Usual>, ComponentType::Create);
    note(std::is_same_v<decltype(&T::OnEnable), Usual>, ComponentType::Enable);
    note(std::is_same_v<decltype(&T::OnFirstFrame), Usual>, ComponentType::FirstFrame);
    note(std::is_same_v<decltype(&T::OnFixedStep), Usual>, ComponentType::FixedStep);
    note(std::is_same_v<decltype(&T::OnFrame), Usual>, ComponentType::Frame);
    note(std::is_same_v<decltype(&T::OnAfterFrame), Usual>, ComponentType::AfterFrame);
    note(std::is_same_v<decltype(&T::OnDisable), Usual>, ComponentType::Disable);
    note(std::is_same_v<decltype(&T::OnDestroy), Usual>, ComponentType::Destroy);
    note(std::is_same_v<decltype(&T::OnCollisionEnter), Contact> &&
             std::is_same_v<decltype(&T::OnCollisionStay), Contact> &&
             std::is_same_v<decltype(&T::OnCollisionExit), Contact> &&
             std::is_same_v<decltype(&T::OnTriggerEnter), Trigger> &&
             std::is_same_v<decltype(&T::OnTriggerStay), Trigger> &&
             std::is_same_v<decltype(&T::OnTriggerExit), Trigger>,
         ComponentType::Contact);
    return calls;
}

template <class T>
const ComponentType& MakeComponentType()
{
    static const ComponentType type = [] {
        ComponentType made{};
        made.id = ComponentType::NextId();
        const TypeInfo* reflected = TypeInfoOf<T>();
        made.name = reflected ? reflected->name : typeid(T).name();
        if constexpr (requires { new T; }) // not for an abstract base class
            made.construct = []() -> Component* { return new T; };
        made.fields = [](Component* component) { return Reflected(static_cast<T&>(*component)); };
        made.methods = MethodTableOf(static_cast<T*>(nullptr), AskedBy<void>{});
        made.calls = OverriddenCalls<T>();
        return made;
    }();
    return type;
}
