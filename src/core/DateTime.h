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

    // For services that count time in milliseconds since 1970, in UTC.
    static int64_t ToUnixMilliseconds(int64_t utcTicks);
    static int64_t FromUnixMilliseconds(int64_t milliseconds); // returns UTC ticks

    // The date as 64 bits, for preferences and saves. It is stored in UTC, to stay correct when the time zone changes.
    int64_t ToPacked() const;
    static std::optional<DateTime> FromPacked(int64_t packed);

    std::string ToIso() const; // 2026-12-17T14:58:06Z
    static std::optional<DateTime> FromIso(std::string_view text); // also without Z, in local time
};
