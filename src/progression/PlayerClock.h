#pragma once

#include <cstdint>
#include <string>

// The player's local time, in ticks of 100 ns.
class PlayerClock
{
public:
    static constexpr int64_t second = 10'000'000, minute = 60 * second, day = 24 * 60 * minute;

    static int64_t Now();

    // Returns a stored date. A date in the future (the clock was set back) is first replaced by the present time.
    static int64_t Past(const std::string& key, int64_t fallback = 0);
    static int64_t Since(const std::string& key, int64_t fallback = 0) { return Now() - Past(key, fallback); }
};
