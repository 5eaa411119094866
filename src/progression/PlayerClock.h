#pragma once

#include <cstdint>
#include <string>

// The dates by which gifts, chests and offers fall due, in local ticks of 100 ns.
class PlayerClock
{
public:
    static constexpr int64_t second = 10'000'000, minute = 60 * second, day = 24 * 60 * minute;

    static int64_t Now();

    // A stored date. One that lies ahead was written before the clock was set back: it counts as now from here on, so
    // that nothing stays locked until then.
    static int64_t Past(const std::string& key, int64_t fallback = 0);
    static int64_t Since(const std::string& key, int64_t fallback = 0) { return Now() - Past(key, fallback); }
};
