#pragma once

#include "core/JsonValue.h"

// Writes the form that stored records and peers rely on, byte for byte: no spaces, and nothing but printable ASCII.
class JSONSerializer
{
public:
    static inline bool SerializeEnumAsString = false; // names in place of numbers, for the next text alone

    static std::string Write(const ValueType& type, const void* value);

private:
    void WriteValue(const JsonValue& value);
    void WriteText(std::string_view text);
    template <class Number>
    void WriteFraction(Number number);

    std::string builder;
};
