#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A span of time as text: 02:13:07, or with days in front and a fraction of a second at the end: 3.04:00:59.5000000.
// Spans are in ticks of 100 ns.
class Duration
{
public:
    static std::string ToText(int64_t ticks);
    static std::optional<int64_t> FromText(std::string_view text);
};
