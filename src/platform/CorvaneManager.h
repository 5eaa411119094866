#pragma once

#include "core/SingletonComponent.h"
#include "platform/CallbackEvents.h"

// Brings what the publisher's services answer, on whatever thread, to the main one.
class CorvaneManager : public SingletonComponent<CorvaneManager>
{
public:
    void OnFrame() override { callbackEvents.TryInvokeEvents(); }

    void AddCallbackToQueue(std::function<void()> action) { callbackEvents.AddEvent(std::move(action)); }

private:
    CallbackEvents callbackEvents;

    REFLECT(CorvaneManager)
};
