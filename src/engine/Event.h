#pragma once

#include "engine/Delegate.h"

#include <vector>

// The subscribers of an event, whatever it tells them.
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

// A list of subscribers: OnHit += {this, &Level::Weapon_OnHit}. Subscribing twice calls twice; removing what is
// absent does nothing. Handlers may subscribe, unsubscribe and destroy during a raise: it goes over a snapshot,
// and subscriptions end with their owner.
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
