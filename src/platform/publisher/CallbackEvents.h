#pragma once

#include <deque>
#include <functional>
#include <mutex>

// A queue of actions. Any thread may add one; the main thread runs them in order.
class CallbackEvents
{
public:
    void AddEvent(std::function<void()> action); // an empty one is ignored

    // Called on the main thread. Runs all actions, including those added meanwhile. If one throws an exception, the
    // next call runs the rest.
    void TryInvokeEvents();

private:
    std::recursive_mutex thisLock; // held while the actions run; meanwhile, other threads wait in AddEvent()
    std::deque<std::function<void()>> eventsQueue;
};
