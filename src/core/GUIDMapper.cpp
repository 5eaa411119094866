#include "core/GUIDMapper.h"

#include "core/CustomDebug.h"
#include "engine/Files.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <unordered_map>

static std::unordered_map<std::string, std::string> guidMap;
static bool isParse = false;

void GUIDMapper::Parse()
{
    using Time = std::chrono::steady_clock;
    const Time::time_point start = Time::now();
    isParse = true;
    const std::string table = Files::ReadAsset("dynassets/guids").value_or("");
    for (std::string_view rest = table; !rest.empty();)
    {
        const std::string_view line = rest.substr(0, rest.find_first_of("\r\n"));
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        if (line.size() > GUID_LENGTH)
            guidMap.emplace(line.substr(0, GUID_LENGTH), line.substr(GUID_LENGTH));
        else if (!line.empty())
            CustomDebug::LogError("dynassets/guids has a line without a path: " + std::string(line));
    }

    char milliseconds[40];
    std::snprintf(milliseconds, sizeof(milliseconds), "%.10f",
                  std::chrono::duration<double, std::milli>(Time::now() - start).count());
    CustomDebug::Log("GUIDMapper.Parse by : " + std::string(milliseconds) + " miliseconds for " +
                     std::to_string(guidMap.size()));
}

void GUIDMapper::RuntimeInitialize()
{
    if (!isParse)
        Parse();
}

std::string GUIDMapper::GUIDToAssetPath(const std::string& guid)
{
    RuntimeInitialize();
    const auto found = guidMap.find(guid);
    if (found != guidMap.end())
        return found->second;
    CustomDebug::Log("GUIDMapper.Log can't find path for Guid : " + guid);
    return "";
}
