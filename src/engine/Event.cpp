#include "engine/Event.h"

#include <algorithm>

void Subscribers::Add(const AnyDelegate& handler)
{
    std::erase_if(handlers, [](const AnyDelegate& old) { return !old.IsAlive(); });
    handlers.push_back(handler);
}

void Subscribers::Remove(const AnyDelegate& handler)
{
    if (auto found = std::find(handlers.begin(), handlers.end(), handler); found != handlers.end())
        handlers.erase(found);
}

bool Subscribers::HasSubscribers() const
{
    return std::any_of(handlers.begin(), handlers.end(), [](const AnyDelegate& handler) { return handler.IsAlive(); });
}
