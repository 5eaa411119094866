/*
 * Turns the contact callbacks of a component into events, so that other code can listen without
 * deriving a class. Each callback passes its argument straight on, and listeners run inside the
 * callback.
 */
#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

// Raises events for the contacts of its object.
class ObserverPhysics : public Component
{
public:
    Event<const Collision&> EventCollisionEnter, EventCollisionStay, EventCollisionExit;
    Event<Collider*> EventTriggerEnter;

    void OnCollisionEnter(const Collision& collision) override { EventCollisionEnter(collision); }
    void OnCollisionStay(const Collision& collision) override { EventCollisionStay(collision); }
    void OnCollisionExit(const Collision& collision) override { EventCollisionExit(collision); }
    void OnTriggerEnter(Collider* other) override { EventTriggerEnter(other); }

    REFLECT(ObserverPhysics)
};
