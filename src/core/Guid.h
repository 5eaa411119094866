#pragma once

#include "core/JsonFields.h"

#include <array>

// A unique identifier, written as 8-4-4-4-12 hexadecimal digits.
struct Guid
{
    std::array<uint8_t, 16> bytes{};
    bool operator==(const Guid&) const = default;

    static Guid New();
    std::string ToString() const; // in lower case
    static std::optional<Guid> Parse(std::string_view text); // upper or lower case, with or without dashes
};

class GuidField : public JsonFieldType
{
public:
    void Copy(void* to, const void* from) const override { *static_cast<Guid*>(to) = *static_cast<const Guid*>(from); }
    const ValueType* ReadAs() const override { return &ValueTypeOf<std::string>(); }
    JsonValue Get(const void* field) const override { return static_cast<const Guid*>(field)->ToString(); }
    bool Set(void* field, const JsonValue& value) const override; // throws if the text isn't an identifier
};

template <>
struct ValueTypeFor<Guid>
{
    using Type = GuidField;
};
