#pragma once

#include "core/JsonValue.h"

#include <optional>

// Converts between reflected values and JSON values.
class JsonFields
{
public:
    static JsonValue Get(const ValueType& type, const void* value);
    // False if the value is of another type; the field then keeps what it has.
    static bool Set(const ValueType& type, void* field, const JsonValue& value);
};

// The type of a field that JSON can read and write, but tables can't.
class JsonFieldType : public ValueType
{
public:
    constexpr JsonFieldType() : ValueType(ValueKind::Shared) {}
    size_t PlainSize() const override { return 0; }

    virtual JsonValue Get(const void* field) const = 0; // null: the field is left out of its record
    virtual bool Set(void* field, const JsonValue& value) const = 0;
    virtual const ValueType* ReadAs() const { return nullptr; } // the type to expect in the text; none: any type
};

// A field that may have no value. It is then left out of the JSON text, unlike an empty list.
template <class T>
class OptionalField : public JsonFieldType
{
    using Optional = std::optional<T>;

public:
    void Copy(void* to, const void* from) const override
    {
        *static_cast<Optional*>(to) = *static_cast<const Optional*>(from);
    }
    const ValueType* ReadAs() const override { return &ValueTypeOf<T>(); }
    JsonValue Get(const void* field) const override
    {
        const auto& optional = *static_cast<const Optional*>(field);
        return optional ? JsonFields::Get(ValueTypeOf<T>(), &*optional) : JsonValue();
    }
    bool Set(void* field, const JsonValue& value) const override
    {
        Optional read(std::in_place);
        if (!JsonFields::Set(ValueTypeOf<T>(), &*read, value))
            return false;
        *static_cast<Optional*>(field) = std::move(read);
        return true;
    }
};

class UntypedField : public JsonFieldType
{
public:
    void Copy(void* to, const void* from) const override;
    JsonValue Get(const void* field) const override;
    bool Set(void* field, const JsonValue& value) const override;
};

class DateField : public JsonFieldType
{
public:
    void Copy(void* to, const void* from) const override;
    JsonValue Get(const void* field) const override;
    bool Set(void* field, const JsonValue& value) const override;
};

template <class T>
struct ValueTypeFor<std::optional<T>>
{
    using Type = OptionalField<T>;
};
template <>
struct ValueTypeFor<JsonValue>
{
    using Type = UntypedField;
};
template <>
struct ValueTypeFor<DateTime>
{
    using Type = DateField;
};
