#pragma once

#include "core/JsonFields.h"

#include <optional>
#include <string>
#include <string_view>

// The game's own JSON, for what it stores and what it sends to peers: records with REFLECT, lists, maps, plain values.
// Numbers that aren't finite are written but don't read back, so check them first.
class Json
{
public:
    template <class T>
    static std::string Serialize(const T& value)
    {
        return Write(ValueTypeOf<T>(), &value);
    }

    // None for a null or a value of another type. Throws a JsonError for some broken texts.
    template <class T>
    static std::optional<T> Deserialize(std::string_view json)
    {
        std::optional<T> value(std::in_place); // with the defaults of what the text leaves out
        if (!Read(json, ValueTypeOf<T>(), &*value))
            value.reset();
        return value;
    }

private:
    static std::string Write(const ValueType& type, const void* value);
    static bool Read(std::string_view json, const ValueType& type, void* value);
};

// The same for texts that may be broken, such as stored ones and peers' messages.
class JsonConvert
{
public:
    template <class T>
    static std::string SerializeObject(const T& value)
    {
        return Json::Serialize(value);
    }

    template <class T>
    static std::optional<T> DeserializeObject(std::string_view json)
    {
        if (json.empty()) // never stored
            return {};
        try
        {
            return Json::Deserialize<T>(json);
        }
        catch (const JsonError& error)
        {
            Complain(error);
            return {};
        }
    }

private:
    static void Complain(const JsonError& error);
};
