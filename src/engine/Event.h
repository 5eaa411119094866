#pragma once

#include "engine/Delegate.h"

#include <vector>

// The subscribers of an event, independent of its arguments.
class Subscribers
{
public:
    bool HasSubscribers() const;
    void Clear() { handlers.clear(); }

protected:
    void Add(const AnyDelegate& handler);
    void Remove(const AnyDelegate& handler);

    std::vector<AnyDelegate> handlers;
};

// A list of subscribers. To subscribe: event += {this, &Class::Method}. A handler that subscribes twice is called
// twice; removing one that isn't subscribed does nothing. Handlers may subscribe, unsubscribe and destroy objects while
// the event is raised, since a copy of the list is used. Subscriptions end when their object is destroyed.
template <class... Args>
class Event : public Subscribers
{
public:
    using Handler = Delegate<Args...>;

    Event& operator+=(const Handler& handler)
    {
        Add(handler);
        return *this;
    }

    Event& operator-=(const Handler& handler)
    {
        Remove(handler);
        return *this;
    }

    void operator()(Args... args) const
    {
        if (handlers.empty())
            return;
        for (const AnyDelegate& handler : std::vector(handlers))
            Handler{handler}(args...);
    }
};
