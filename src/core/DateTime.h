#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A moment on the player's clock, in ticks of 100 ns since 1 January of year 1.
struct DateTime
{
    int64_t localTicks = 0;
    bool operator==(const DateTime&) const = default;

    static int64_t ToLocal(int64_t utcTicks);
    static int64_t ToUtc(int64_t localTicks);

    std::string ToIso() const; // 2026-12-17T14:58:06Z
    static std::optional<DateTime> FromIso(std::string_view text); // also without Z, in local time
};
