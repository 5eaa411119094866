#pragma once

#include "core/CustomDebug.h"

#include <string>

// What the publisher's telemetry asks of the build. Nothing identifies the player.
namespace PluginsUtils
{
inline bool IsDevelopmentBuild() { return CustomDebug::Enable; }
inline std::string GetUserId() { return ""; }
} // namespace PluginsUtils
