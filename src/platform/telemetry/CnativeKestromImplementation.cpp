/*
 * Translates events and global parameters into calls of the native module, which takes strings
 * rather than JSON objects.
 */
#include "platform/telemetry/CnativeKestromImplementation.h"

#include "platform/native/NativeClass.h"
#include "platform/publisher/ServicesUtilsJson.h"
#include "platform/telemetry/KestromSimple.h"

static NativeClass Module() { return NativeClass(KestromSimple::SymbolLocation::NativeSymbolLocation); }

int32_t CnativeKestromImplementation::PostEvent(const std::string& eventType, const Parameters& eventParameters)
{
    return Module().CallStatic<int32_t>("PostEvent", eventType, Vor_ServicesUtils::Json::Serialize(eventParameters));
}

void CnativeKestromImplementation::SetGlobalParameters(const Parameters& parameters)
{
    // An empty set makes no native call, so it can't be used to clear earlier parameters.
    if (parameters.empty())
        return;
    std::vector<std::string> keys, values;
    for (const auto& [key, value] : parameters)
    {
        keys.push_back(key);
        // Text is passed as it is, because serialising it would add quotation marks: "abc" stays
        // abc, while the number 5 becomes "5". Keys and values match by index.
        values.push_back(value.is_string() ? value.get<std::string>() : Vor_ServicesUtils::Json::Serialize(value));
    }
    Module().CallStatic("SetGlobalParameters", keys, values);
}
