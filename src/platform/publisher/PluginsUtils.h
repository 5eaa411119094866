#pragma once

#include "core/CustomDebug.h"

#include <string>

// Information for the publisher's services. They get no user ID.
namespace PluginsUtils
{
inline bool IsDevelopmentBuild() { return CustomDebug::Enable; }
inline std::string GetUserId() { return ""; }
} // namespace PluginsUtils
