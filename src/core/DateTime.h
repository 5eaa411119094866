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

    // Others count milliseconds since 1970 in UTC.
    static int64_t ToUnixMilliseconds(int64_t utcTicks);
    static int64_t FromUnixMilliseconds(int64_t milliseconds); // in UTC too

    // 64 bits in which preferences and saves keep a date. It is the instant in UTC, so that it stays right when the
    // player travels.
    int64_t ToPacked() const;
    static std::optional<DateTime> FromPacked(int64_t packed);

    std::string ToIso() const; // 2026-12-17T14:58:06Z
    static std::optional<DateTime> FromIso(std::string_view text); // also without Z, in local time
};
