#include "platform/publisher/CallbackEvents.h"

void CallbackEvents::AddEvent(std::function<void()> action)
{
    if (!action)
        return;
    const std::scoped_lock lock(thisLock);
    eventsQueue.push_back(std::move(action));
}

void CallbackEvents::TryInvokeEvents()
{
    const std::scoped_lock lock(thisLock);
    while (!eventsQueue.empty())
    {
        const std::function<void()> action = std::move(eventsQueue.front());
        eventsQueue.pop_front();
        action();
    }
}
