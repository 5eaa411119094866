#include "core/DateTime.h"

#include <charconv>
#include <chrono>
#include <cstdio>
#include <ctime>

constexpr int64_t ticksPerSecond = 10'000'000;
constexpr int64_t ticksBefore1970 = 621'355'968'000'000'000;

static int64_t SecondsSince1970(int64_t ticks)
{
    const int64_t since1970 = ticks - ticksBefore1970;
    return since1970 / ticksPerSecond - (since1970 % ticksPerSecond < 0 ? 1 : 0);
}

int64_t DateTime::ToLocal(int64_t utcTicks)
{
    const std::time_t seconds = SecondsSince1970(utcTicks);
    std::tm local{};
    localtime_r(&seconds, &local);
    return utcTicks + local.tm_gmtoff * ticksPerSecond;
}

int64_t DateTime::ToUtc(int64_t localTicks)
{
    const std::time_t seconds = SecondsSince1970(localTicks);
    std::tm shown{};
    gmtime_r(&seconds, &shown);
    shown.tm_isdst = -1;
    return localTicks + (std::mktime(&shown) - seconds) * ticksPerSecond;
}

constexpr int64_t ticksPerMillisecond = ticksPerSecond / 1000;

int64_t DateTime::ToUnixMilliseconds(int64_t utcTicks) { return (utcTicks - ticksBefore1970) / ticksPerMillisecond; }

int64_t DateTime::FromUnixMilliseconds(int64_t milliseconds)
{
    return ticksBefore1970 + milliseconds * ticksPerMillisecond;
}

// A packed date: the ticks, with their kind in the two highest bits.
constexpr int64_t lastTick = 3'155'378'975'999'999'999; // of the year 9999
constexpr uint64_t ticksMask = (uint64_t{1} << 62) - 1;

enum class DateKind : uint64_t
{
    Unspecified,
    Utc,
    Local // 3 also means local: a time that occurs twice when the clocks go back
};

int64_t DateTime::ToPacked() const
{
    if (localTicks == 0)
        return 0; // 0 means "no date", also when packed
    const uint64_t instant = static_cast<uint64_t>(ToUtc(localTicks)) & ticksMask;
    return static_cast<int64_t>(instant | static_cast<uint64_t>(DateKind::Local) << 62);
}

std::optional<DateTime> DateTime::FromPacked(int64_t packed)
{
    const auto bits = static_cast<uint64_t>(packed);
    const auto ticks = static_cast<int64_t>(bits & ticksMask);
    if (ticks > lastTick)
        return {};
    return DateTime{static_cast<DateKind>(bits >> 62) == DateKind::Unspecified ? ticks : ToLocal(ticks)};
}

std::string DateTime::ToIso() const
{
    const std::time_t seconds = SecondsSince1970(ToUtc(localTicks));
    std::tm utc{};
    gmtime_r(&seconds, &utc);
    char text[80];
    std::snprintf(text, sizeof(text), "%04d-%02d-%02dT%02d:%02d:%02dZ", utc.tm_year + 1900, utc.tm_mon + 1, utc.tm_mday,
                  utc.tm_hour, utc.tm_min, utc.tm_sec);
    return text;
}

std::optional<DateTime> DateTime::FromIso(std::string_view text)
{
    constexpr std::string_view form = "0000-00-00T00:00:00"; // each 0 stands for a digit
    constexpr std::string_view digits = "0123456789";
    if (text.size() < form.size() || (text.size() > form.size() && text.substr(form.size()) != "Z"))
        return {};
    for (size_t i = 0; i < form.size(); i++)
        if (form[i] == '0' ? digits.find(text[i]) == digits.npos : text[i] != form[i])
            return {};

    const auto number = [text](size_t from, size_t count) {
        int32_t value = 0;
        std::from_chars(text.data() + from, text.data() + from + count, value);
        return value;
    };
    const int32_t hour = number(11, 2), minute = number(14, 2), second = number(17, 2);
    const std::chrono::year_month_day date{std::chrono::year(number(0, 4)),
                                           std::chrono::month(static_cast<uint32_t>(number(5, 2))),
                                           std::chrono::day(static_cast<uint32_t>(number(8, 2)))};
    if (!date.ok() || date.year() < std::chrono::year(1) || hour > 23 || minute > 59 || second > 59)
        return {};

    const int64_t days = std::chrono::sys_days(date).time_since_epoch().count();
    const int64_t ticks = ticksBefore1970 + (((days * 24 + hour) * 60 + minute) * 60 + second) * ticksPerSecond;
    return DateTime{text.ends_with('Z') ? ToLocal(ticks) : ticks};
}
