#pragma once

#include "core/DateTime.h"
#include "engine/Reflect.h"

#include <stdexcept>
#include <variant>

// Thrown for some errors in a JSON text.
class JsonError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

struct JsonMember;

// A JSON value of any type.
class JsonValue
{
public:
    using List = std::vector<JsonValue>;
    using Object = std::vector<JsonMember>;
    using Content = std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, List, Object,
                                 DateTime, Curve, Keyframe>;

    JsonValue(); // null
    JsonValue(const JsonValue&);
    JsonValue(JsonValue&&) noexcept;
    JsonValue& operator=(const JsonValue&);
    JsonValue& operator=(JsonValue&&) noexcept;
    ~JsonValue();
    template <class T>
        requires(!std::is_same_v<std::remove_cvref_t<T>, JsonValue> && std::is_constructible_v<Content, T>)
    JsonValue(T&& value) : content(std::forward<T>(value))
    {
    }

    bool IsNull() const { return std::holds_alternative<std::monostate>(content); }
    template <class T>
    const T* As() const // null if it is of another type
    {
        return std::get_if<T>(&content);
    }
    const JsonValue* Find(std::string_view key) const; // the value of an object's member; null if there is none

private:
    Content content;
};

struct JsonMember
{
    JsonValue key; // a text, or a number when a map with number keys is written
    JsonValue value;
};

// Dates and curves are written as objects with a member "__type", by which they are recognised when they are read.
class JSONCustomConverter
{
public:
    static JsonValue Serialize(const JsonValue& value); // unchanged if it isn't a date, curve or keyframe
    static JsonValue Deserialize(const JsonValue& object); // unchanged without a known "__type"
};
