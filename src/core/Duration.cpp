#include "core/Duration.h"

#include <charconv>
#include <cstdio>
#include <limits>

constexpr uint64_t ticksInSecond = 10'000'000, secondsPerDay = 86'400;

std::string Duration::ToText(int64_t ticks)
{
    const uint64_t size = ticks < 0 ? -static_cast<uint64_t>(ticks) : static_cast<uint64_t>(ticks);
    const uint64_t fraction = size % ticksInSecond, seconds = size / ticksInSecond, days = seconds / secondsPerDay;
    char clock[16], behind[16] = "";
    std::snprintf(clock, sizeof clock, "%02u:%02u:%02u", static_cast<uint32_t>(seconds / 3600 % 24),
                  static_cast<uint32_t>(seconds / 60 % 60), static_cast<uint32_t>(seconds % 60));
    if (fraction > 0)
        std::snprintf(behind, sizeof behind, ".%07u", static_cast<uint32_t>(fraction));
    return (ticks < 0 ? "-" : "") + (days > 0 ? std::to_string(days) + "." : "") + clock + behind;
}

// Removes a number from the start of the text and returns it. If `count` isn't 0, the number must have that many
// digits.
static std::optional<uint64_t> TakeNumber(std::string_view& text, size_t count)
{
    const size_t found = std::min(text.find_first_not_of("0123456789"), text.size());
    uint64_t number = 0;
    const auto [end, failure] = std::from_chars(text.data(), text.data() + found, number);
    if (found == 0 || (count > 0 && found != count) || failure != std::errc())
        return {};
    text.remove_prefix(found);
    return number;
}

static bool Take(std::string_view& text, char expected)
{
    const bool isThere = text.starts_with(expected);
    text.remove_prefix(isThere);
    return isThere;
}

std::optional<int64_t> Duration::FromText(std::string_view text)
{
    constexpr uint64_t mostDays = std::numeric_limits<int64_t>::max() / ticksInSecond / secondsPerDay - 1;
    const bool isNegative = Take(text, '-');
    uint64_t days = 0, fraction = 0;
    if (text.find('.') < text.find(':'))
    {
        const auto whole = TakeNumber(text, 0);
        if (!whole || *whole > mostDays || !Take(text, '.'))
            return {};
        days = *whole;
    }
    uint64_t seconds = 0;
    for (const uint64_t limit : {24, 60, 60})
    {
        const bool isFirst = limit == 24;
        const auto part = isFirst || Take(text, ':') ? TakeNumber(text, 2) : std::nullopt;
        if (!part || *part >= limit)
            return {};
        seconds = seconds * 60 + *part;
    }
    if (Take(text, '.'))
    {
        const auto part = TakeNumber(text, 7);
        if (!part)
            return {};
        fraction = *part;
    }
    if (!text.empty())
        return {};
    const auto ticks = static_cast<int64_t>((days * secondsPerDay + seconds) * ticksInSecond + fraction);
    return isNegative ? -ticks : ticks;
}
