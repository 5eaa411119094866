#pragma once

#include "core/SingletonComponent.h"

#include <map>
#include <string>

// Settings that a service could change without a new release. There is no such service, so they come from the table
// RemoteManager.json.
class RemoteManager : public SingletonComponent<RemoteManager>
{
public:
    int32_t GetRemoteValueForKey(const std::string& key, int32_t defaultValue) const
    {
        const auto value = values.find(key);
        return value == values.end() ? defaultValue : value->second;
    }
    bool GetRemoteValueForKey(const std::string& key, bool defaultValue) const
    {
        return GetRemoteValueForKey(key, int32_t{defaultValue}) != 0;
    }

private:
    std::map<std::string, int32_t> values; // a switch is off if its value is 0

    REFLECT(RemoteManager, values)
};
