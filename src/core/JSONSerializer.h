#pragma once

#include "core/JsonValue.h"

// Writes compact JSON in printable ASCII.
class JSONSerializer
{
public:
    static inline bool SerializeEnumAsString = false; // writes names instead of numbers; Write switches it off again

    static std::string Write(const ValueType& type, const void* value);

private:
    void WriteValue(const JsonValue& value);
    void WriteText(std::string_view text);
    template <class Number>
    void WriteFraction(Number number);

    std::string builder;
};
