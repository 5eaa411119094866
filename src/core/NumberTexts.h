#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Functions that format numbers and durations, or remove characters from texts.

class StringExtension
{
public:
    static std::string GetShortNumberForm(std::string_view text); // "x1500" becomes "x1.5k"
    static std::string RemoveChars(std::string text, char character);
    static std::string RemoveCharsNewline(std::string text) { return RemoveChars(std::move(text), '\n'); }
    static std::string RemoveCharsWhiteSpace(std::string text) { return RemoveChars(std::move(text), ' '); }
    static std::string RemoveCharsControl(std::string text); // except line feeds
};

class FloatExtension
{
public:
    static std::string GetShortNumberValue(float value); // 2500000 becomes "2.5M"
};

class IntExtension
{
public:
    static int32_t RoundInt(int32_t number); // above 10: to the nearest multiple of 10
    static std::string ToRoman(int32_t number); // empty for 0
};

// Durations in ticks of 100 ns. Whole days aren't shown.
class TimeSpanExtension
{
public:
    static std::string ToHHMMSS(int64_t ticks);
    static std::string ToHHMM(int64_t ticks);
    static std::string ToMMSS(int64_t ticks);
};
