#pragma once

#include "core/DateTime.h"
#include "engine/Reflect.h"

#include <stdexcept>
#include <variant>

// A text that a value can't be read from.
class JsonError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

struct JsonMember;

// A value whose type only its text tells. As a field of a record it may hold anything that JSON can.
class JsonValue
{
public:
    using List = std::vector<JsonValue>;
    using Object = std::vector<JsonMember>; // in the text's order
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
    const T* As() const // none if it is of another type
    {
        return std::get_if<T>(&content);
    }
    const JsonValue* Find(std::string_view key) const; // of an object

private:
    Content content;
};

struct JsonMember
{
    JsonValue key; // text; of a map, also a number
    JsonValue value;
};

// Dates and curves are written as objects, which a member "__type" tells from others when they are read.
class JSONCustomConverter
{
public:
    static JsonValue Serialize(const JsonValue& value);     // the same one if it has no converter
    static JsonValue Deserialize(const JsonValue& object); // the same
};
