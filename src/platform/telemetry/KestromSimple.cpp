/*
 * Holds the parts of the events that need no template: checking result numbers, releasing handles
 * and writing dates.
 */
#include "platform/telemetry/KestromSimple.h"

#include <cstdio>

KestromSimple::Result KestromSimple::castIntToResult(int32_t value)
{
    const auto result = static_cast<Result>(value);
    // A number in a gap of the enum, such as 32, has no name and becomes InvalidResult.
    return EnumName(result).empty() ? Result::InvalidResult : result;
}

void KestromSimple::TelemetryEvent::DestroyInstance()
{
    // std::exchange clears the handle as it is passed on, so Dispose followed by the destructor
    // destroys the event only once.
    if (Instance)
        Implementation().CallStatic(name + "Destroy", std::exchange(Instance, 0));
}

std::string KestromSimple::TelemetryEvent::DateText(int32_t year, int32_t month, int32_t day)
{
    char text[40];
    std::snprintf(text, sizeof text, "%04d-%02d-%02d", year, month, day);
    return text;
}
