#pragma once

#include "core/SingletonComponent.h"

#include <string>

// Values that could be changed without a new release. There are none yet: everybody gets the default.
class RemoteManager : public SingletonComponent<RemoteManager>
{
public:
    int32_t GetRemoteValueForKey(const std::string&, int32_t defaultValue) const { return defaultValue; }
    bool GetRemoteValueForKey(const std::string&, bool defaultValue) const { return defaultValue; }

private:
    REFLECT(RemoteManager)
};
