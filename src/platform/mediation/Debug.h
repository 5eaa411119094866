/*
 * Tags ordinary messages about ads and drops them while the switch is off; errors are logged
 * regardless and without the tag.
 */
#pragma once

#include "core/CustomDebug.h"
#include "core/DebugBuild.h"

namespace Cv::Ads
{
// Writes log messages about ads.
class Debug
{
public:
    static inline bool IsEnabled = isDebugBuild;

    static void Log(const std::string& message)
    {
        if (IsEnabled)
            CustomDebug::Log("[CVADS] - " + message);
    }
    static void LogError(std::string_view message) { CustomDebug::LogError(message); }
};
} // namespace Cv::Ads
