#pragma once

#include <deque>
#include <functional>
#include <mutex>

// Actions that any thread may leave for the main one, which runs them in their order.
class CallbackEvents
{
public:
    void AddEvent(std::function<void()> action); // an empty one is ignored

    // On the main thread. What an action adds runs in the same call; an action that throws leaves the rest for the
    // next.
    void TryInvokeEvents();

private:
    std::recursive_mutex thisLock; // held for the whole call: other threads wait until it ends
    std::deque<std::function<void()>> eventsQueue;
};
