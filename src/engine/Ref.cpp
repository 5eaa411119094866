/*
 * Keeps Refs valid through a shared slot table. An object takes a slot at its first Ref, and a Ref
 * lives while its generation equals the slot's.
 */
#include "engine/Ref.h"

void Referable::FreeSlot()
{
    // Makes all existing Refs to this object null, even once the slot is reused.
    ++AnyRef::slots[refSlot].generation;
    AnyRef::slots[refSlot].object = nullptr;
    AnyRef::freeSlots.push_back(refSlot);
    refSlot = 0;
}

AnyRef::AnyRef(void* part, const Referable* object)
{
    if (!object || object->isDestroyed)
        return;
    if (!object->refSlot)
    {
        if (freeSlots.empty())
        {
            freeSlots.push_back(static_cast<uint32_t>(slots.size()));
            slots.emplace_back();
        }
        object->refSlot = freeSlots.back();
        freeSlots.pop_back();
        slots[object->refSlot].object = const_cast<Referable*>(object);
    }
    this->part = part;
    slot = object->refSlot;
    generation = slots[slot].generation;
}

void CopiedObjects::Retarget(AnyRef& ref) const
{
    if (!ref.IsAlive())
        return;
    const AnyRef::Slot& slot = AnyRef::slots[ref.slot];
    // The slot's copy is unset or left from another copying.
    if (slot.copyNumber != number)
        return;
    // The part may be an interface inside the object, so its offset is kept.
    const auto offset = static_cast<std::byte*>(ref.part) - reinterpret_cast<std::byte*>(slot.object);
    ref = AnyRef(reinterpret_cast<std::byte*>(slot.copy) + offset, slot.copy);
}
