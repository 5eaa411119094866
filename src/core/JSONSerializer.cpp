#include "core/JSONSerializer.h"

#include "core/JsonFields.h"
#include "engine/Text.h"

#include <charconv>
#include <cstdio>
#include <limits>

std::string JSONSerializer::Write(const ValueType& type, const void* value)
{
    struct Reset
    {
        ~Reset() { SerializeEnumAsString = false; }
    } reset;
    JSONSerializer serializer;
    serializer.WriteValue(JsonFields::Get(type, value));
    return std::move(serializer.builder);
}

void JSONSerializer::WriteValue(const JsonValue& plain)
{
    const JsonValue value = JSONCustomConverter::Serialize(plain);
    if (const auto* isTrue = value.As<bool>())
        builder += *isTrue ? "true" : "false";
    else if (const auto* whole = value.As<int32_t>())
        builder += std::to_string(*whole);
    else if (const auto* longWhole = value.As<int64_t>())
        builder += std::to_string(*longWhole);
    else if (const auto* number = value.As<float>())
        WriteFraction(*number);
    else if (const auto* longNumber = value.As<double>())
        WriteFraction(*longNumber);
    else if (const auto* text = value.As<std::string>())
        WriteText(*text);
    else if (const auto* list = value.As<JsonValue::List>())
    {
        builder += '[';
        for (const JsonValue& item : *list)
        {
            if (&item != &list->front())
                builder += ',';
            WriteValue(item);
        }
        builder += ']';
    }
    else if (const auto* object = value.As<JsonValue::Object>())
    {
        builder += '{';
        for (const JsonMember& member : *object)
        {
            if (&member != &object->front())
                builder += ',';
            WriteValue(member.key); // a key that is a number gets no quotes
            builder += ':';
            WriteValue(member.value);
        }
        builder += '}';
    }
    else
        builder += "null";
}

static void AppendUnit(std::string& text, char32_t unit) // unit: a UTF-16 code unit
{
    char code[16];
    std::snprintf(code, sizeof(code), "\\u%04x", static_cast<uint32_t>(unit));
    text += code;
}

void JSONSerializer::WriteText(std::string_view text)
{
    constexpr std::string_view escaped = "\"\\\b\t\n\f\r", letters = "\"\\btnfr";
    builder += '"';
    while (!text.empty())
    {
        char32_t character = NextCharacter(text);
        if (character > 0x10ffff || (character >= 0xd800 && character < 0xe000))
            character = 0xfffd;
        if (const size_t index = character < 0x80 ? escaped.find(static_cast<char>(character)) : escaped.npos;
            index != escaped.npos)
            (builder += '\\') += letters[index];
        else if (character >= ' ' && character <= '~')
            builder += static_cast<char>(character);
        else if (character < 0x10000)
            AppendUnit(builder, character);
        else
        {
            AppendUnit(builder, 0xd800 + ((character - 0x10000) >> 10));
            AppendUnit(builder, 0xdc00 + ((character - 0x10000) & 0x3ff));
        }
    }
    builder += '"';
}

// Writes few digits if they read back as the same number, otherwise the full precision.
template <class Number>
void JSONSerializer::WriteFraction(Number number)
{
    if (!std::isfinite(number))
    {
        builder += std::isnan(number) ? "NaN" : number > 0 ? "Infinity" : "-Infinity";
        return;
    }

    constexpr int32_t manyDigits = std::numeric_limits<Number>::max_digits10, fewDigits = manyDigits - 2;
    char text[40]; // such as -1.234567e+20
    int32_t digitCount = fewDigits;
    const auto print = [&] {
        const char* end =
            std::to_chars(text, text + sizeof(text), number, std::chars_format::scientific, digitCount - 1).ptr;
        return std::string_view(text, end);
    };
    std::string_view printed = print();
    Number readBack = 0;
    std::from_chars(printed.begin(), printed.end(), readBack);
    if (readBack != number)
    {
        digitCount = manyDigits;
        printed = print();
    }

    if (printed.starts_with('-'))
    {
        builder += '-';
        printed.remove_prefix(1);
    }
    const size_t mark = printed.find('e');
    int32_t exponent = 0;
    std::from_chars(printed.begin() + mark + 2, printed.end(), exponent);
    if (printed[mark + 1] == '-')
        exponent = -exponent;
    std::string digits(1, printed[0]);
    digits += printed.substr(2, mark - 2);
    digits.erase(std::max<size_t>(digits.find_last_not_of('0') + 1, 1));

    if (exponent <= -5 || exponent >= digitCount)
    {
        builder += digits[0];
        if (digits.size() > 1)
            (builder += '.') += digits.substr(1);
        char power[16];
        std::snprintf(power, sizeof(power), "E%+03d", exponent);
        builder += power;
        return;
    }
    if (exponent < 0)
    {
        (builder += "0.").append(static_cast<size_t>(-exponent - 1), '0') += digits;
        return;
    }
    const size_t wholeDigits = static_cast<size_t>(exponent) + 1;
    if (digits.size() <= wholeDigits)
        (builder += digits).append(wholeDigits - digits.size(), '0');
    else
        ((builder += digits.substr(0, wholeDigits)) += '.') += digits.substr(wholeDigits);
}
