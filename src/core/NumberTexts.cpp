/*
 * Formats numbers and durations as short texts, without any shared state. There are two ways to
 * shorten: GetShortNumberForm cuts the digit runs inside a text, while GetShortNumberValue divides
 * and rounds a float. The duration functions reduce ticks to whole seconds and build their texts
 * from pairs of two digits.
 */
#include "core/NumberTexts.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

static bool IsDigit(char character) { return character >= '0' && character <= '9'; }

// Cuts and doesn't round: "1999" gives "1.9k", "123456" gives "123k".
static std::string Shorten(std::string_view digits)
{
    if (digits.size() <= 3)
        return std::string(digits);
    const bool isMillions = digits.size() > 6;
    const size_t kept = digits.size() - (isMillions ? 6 : 3);
    std::string text(digits.substr(0, kept));
    // A decimal appears only after one or two digits and only if it isn't 0, so "1050" gives "1k".
    if (kept <= 2 && digits[kept] != '0')
        text += std::string(".") + digits[kept];
    return text + (isMillions ? "M" : "k");
}

// Each run of digits is shortened by itself: "1500/20000" becomes "1.5k/20k", but "1,500" stays,
// as the comma splits it.
std::string StringExtension::GetShortNumberForm(std::string_view text)
{
    std::string result;
    for (size_t at = 0; at < text.size();)
    {
        size_t end = at;
        while (end < text.size() && IsDigit(text[end]))
            end++;
        // end++ steps over the copied character; without it the loop would stand still.
        result += end > at ? Shorten(text.substr(at, end - at)) : std::string(1, text[end++]);
        at = end;
    }
    return result;
}

std::string StringExtension::RemoveChars(std::string text, char character)
{
    std::erase(text, character);
    return text;
}

std::string StringExtension::RemoveCharsControl(std::string text)
{
    // The cast keeps bytes above 127, as in UTF-8 letters, from counting as negative and being
    // erased.
    std::erase_if(text,
                  [](char character) { return static_cast<unsigned char>(character) < ' ' && character != '\n'; });
    return text;
}

std::string FloatExtension::GetShortNumberValue(float value)
{
    int32_t thousands = 0;
    // Exactly 1000 isn't divided and stays "1000".
    for (; value > 1000; value /= 1000)
        thousands++;
    if (thousands == 0)
        return std::to_string(static_cast<int64_t>(std::floor(value)));

    char number[32];
    std::snprintf(number, sizeof(number), "%.*f", value > 99 ? 0 : 1, static_cast<double>(value));
    const bool isEven = thousands % 2 == 0;
    // One division gives K, two give M, three KKK and four MM.
    return number + std::string(static_cast<size_t>(isEven ? thousands / 2 : thousands), isEven ? 'M' : 'K');
}

// 14 gives 10 and 15 gives 20.
int32_t IntExtension::RoundInt(int32_t number) { return number <= 10 ? number : (number + 5) / 10 * 10; }

std::string IntExtension::ToRoman(int32_t number)
{
    // Pairs such as CM have their own entries, so taking the largest value that fits is enough:
    // 1994 gives M, CM, XC, IV. The order must stay descending.
    constexpr std::pair<int32_t, std::string_view> numerals[] = {
        {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
        {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
    std::string roman;
    for (const auto& [value, letters] : numerals)
        for (; number >= value; number -= value)
            roman += letters;
    return roman;
}

static std::string Joined(int64_t first, int64_t second)
{
    char text[16];
    std::snprintf(text, sizeof(text), "%02d:%02d", static_cast<int>(first), static_cast<int>(second));
    return text;
}

// Negative durations count as 0, and parts of a second are dropped.
static int64_t Seconds(int64_t ticks) { return std::max<int64_t>(ticks, 0) / 10'000'000; }

std::string TimeSpanExtension::ToHHMM(int64_t ticks)
{
    // Hours start again after a day: 25 hours give "01:00".
    return Joined(Seconds(ticks) / 3600 % 24, Seconds(ticks) / 60 % 60);
}
std::string TimeSpanExtension::ToMMSS(int64_t ticks) { return Joined(Seconds(ticks) / 60 % 60, Seconds(ticks) % 60); }
// Drops the minutes that ToHHMM already shows: 3725 seconds give "01:02" and ":05".
std::string TimeSpanExtension::ToHHMMSS(int64_t ticks) { return ToHHMM(ticks) + ToMMSS(ticks).substr(2); }
