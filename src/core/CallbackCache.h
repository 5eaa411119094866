#pragma once

#include "engine/Delegate.h"

#include <algorithm>
#include <map>
#include <string>
#include <vector>

// Who waits for a result, by the result's key. Each is called once.
template <class T>
class CallbackCache
{
public:
    using Callback = Delegate<T>;

    void AddCallback(const std::string& key, Callback callback)
    {
        std::vector<Callback>& waiting = callbacks[key];
        if (std::find(waiting.begin(), waiting.end(), callback) == waiting.end())
            waiting.push_back(callback);
    }

    bool Call(const std::string& key, T argument)
    {
        const auto found = callbacks.extract(key); // first, since a callback may ask for the same key again
        if (found.empty())
            return false;
        for (const Callback& callback : found.mapped())
            callback(argument);
        return true;
    }

    bool DoesCallersExist(const std::string& key) const { return callbacks.contains(key); }
    void RemoveAll(const std::string& key) { callbacks.erase(key); }

private:
    std::map<std::string, std::vector<Callback>> callbacks;
};
