#pragma once

#include "engine/Delegate.h"

#include <algorithm>
#include <vector>

// A list of subscribers: OnHit += {this, &Level::Weapon_OnHit}. Subscribing twice calls twice; removing what is
// absent does nothing. Handlers may subscribe, unsubscribe and destroy during a raise: it goes over a snapshot,
// and subscriptions end with their owner.
template <class... Args>
class Event
{
public:
    using Handler = Delegate<Args...>;

    Event& operator+=(Handler handler)
    {
        std::erase_if(handlers, [](const Handler& old) { return !old.IsAlive(); });
        handlers.push_back(handler);
        return *this;
    }

    Event& operator-=(const Handler& handler)
    {
        if (auto found = std::find(handlers.begin(), handlers.end(), handler); found != handlers.end())
            handlers.erase(found);
        return *this;
    }

    void operator()(Args... args) const
    {
        if (handlers.empty())
            return;
        for (const Handler& handler : std::vector(handlers))
            handler(args...);
    }

    bool HasSubscribers() const
    {
        return std::any_of(handlers.begin(), handlers.end(), [](const Handler& handler) { return handler.IsAlive(); });
    }

    void Clear() { handlers.clear(); }

private:
    std::vector<Handler> handlers;
};
