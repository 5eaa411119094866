#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <vector>

// Base class of all objects that a Ref can point to, such as scene objects and components.
class Referable
{
public:
    Referable() = default;
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;
    virtual ~Referable() { EndRefs(); }

    // True for a destroyed scene object or component whose memory isn't freed yet.
    bool IsDestroyed() const { return isDestroyed; }

protected:
    // From now on every Ref to this object is null.
    void EndRefs()
    {
        isDestroyed = true;
        if (refSlot)
            FreeSlot();
    }

private:
    friend class AnyRef;
    friend class CopiedObjects;

    void FreeSlot();

    mutable uint32_t refSlot = 0; // 0 until the first Ref
    bool isDestroyed = false;
};

// A Ref without its type, for the code that copies objects.
class AnyRef
{
public:
    bool IsAlive() const { return slot && slots[slot].generation == generation; }
    Referable* Object() const { return IsAlive() ? slots[slot].object : nullptr; }

protected:
    AnyRef() = default;
    AnyRef(void* part, const Referable* object);

    void* part = nullptr;

private:
    friend class CopiedObjects;
    friend class Referable;

    struct Slot
    {
        Referable* object;
        uint32_t generation;
        uint32_t copyNumber; // CopiedObjects::number when `copy` was set
        Referable* copy;
    };
    static inline std::vector<Slot> slots{Slot()}; // slot 0 is never used
    static inline std::vector<uint32_t> freeSlots;

    uint32_t slot = 0;
    uint32_t generation = 0;
};

// Points to a Referable or to an interface that it implements, and becomes null when the object is destroyed. T may be
// an incomplete type where a Ref is declared.
template <class T>
class Ref : public AnyRef
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : AnyRef(const_cast<std::remove_const_t<T>*>(target), ReferableOf(target)) {}

    template <class U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get()))
    {
    }

    T* Get() const { return IsAlive() ? static_cast<T*>(part) : nullptr; }
    operator T*() const { return Get(); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }

private:
    static const Referable* ReferableOf(T* target)
    {
        if constexpr (std::is_convertible_v<T*, const Referable*>)
            return target;
        else
            return dynamic_cast<const Referable*>(target);
    }
};

// While objects are copied, stores the copy of each one that a Ref points to.
class CopiedObjects
{
public:
    CopiedObjects() : number(++lastNumber) {}
    void Add(const Referable* original, Referable* copy)
    {
        if (!original->refSlot)
            return;
        AnyRef::Slot& slot = AnyRef::slots[original->refSlot];
        slot.copyNumber = number;
        slot.copy = copy;
    }
    void Retarget(AnyRef& ref) const; // points `ref` to the copy of its object, if there is one

private:
    static inline uint32_t lastNumber = 0;
    uint32_t number;
};
