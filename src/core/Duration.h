#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A span of time as text: 02:13:07, with days before it and fractions behind it if there are any: 3.04:00:59.5000000.
// Spans are ticks of 100 ns.
class Duration
{
public:
    static std::string ToText(int64_t ticks);
    static std::optional<int64_t> FromText(std::string_view text);
};
