#pragma once

#include "core/SingletonComponent.h"

#include <map>
#include <string>

// Values that change without a new release: those of the table RemoteManager.json, in place of a service. Callers ask
// whenever they need one, with the default for a key that isn't there.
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
    std::map<std::string, int32_t> values; // switches: 0 is off

    REFLECT(RemoteManager, values)
};
