#pragma once

#include "core/CustomDebug.h"
#include "core/Json.h"

// What templates and authoring tools keep beside plain fields: tables with repeated keys, values of any record type,
// and the fields in which two objects differ.
namespace Serialization
{
// A field's name with a value that differs from another object's.
struct SerializedField
{
    std::string field, jsonValue;

    void ApplyValue(ReflectedPart object) const; // nothing if it has no such field, or of another type

    REFLECT(SerializedField, field, jsonValue)
};

class SerializeUtility
{
public:
    // Every reflected field of `instance` that `reference` has too, and has otherwise.
    static std::vector<SerializedField> DiffFields(ReflectedPart reference, ReflectedPart instance);
};

// A value of any reflected type, stored together with the type's name; it reads back as that type alone.
class JSONSerializedValue
{
public:
    std::string json, type;

    template <class T>
    void SetValue(const T& value)
    {
        type = TypeName(ValueTypeOf<T>());
        json = Json::Serialize(value);
    }
    template <class T>
    std::optional<T> Value() const
    {
        return type == TypeName(ValueTypeOf<T>()) ? JsonConvert::DeserializeObject<T>(json) : std::nullopt;
    }

private:
    static std::string TypeName(const ValueType& type);

    REFLECT(JSONSerializedValue, json, type)
};
} // namespace Serialization

template <class TKey, class TValue>
struct SerializablePair
{
    TKey pairKey{};
    TValue pairValue{};

    REFLECT(SerializablePair, pairKey, pairValue)
};

// A map that is written as a list of pairs, in a designer's order. Of a repeated key the last value counts.
template <class TKey, class TValue>
class SerializableDictionary
{
public:
    std::vector<SerializablePair<TKey, TValue>> pairData;

    size_t Count() const { return pairData.size(); }

    const TValue* TryGetValue(const TKey& key) const // none if it isn't there
    {
        const auto found = CachedDictionary().find(key);
        return found == CachedDictionary().end() ? nullptr : &found->second;
    }

    std::optional<size_t> TryGetIndexOfKey(const TKey& key) const // of the last such pair
    {
        for (size_t index = pairData.size(); index-- > 0;)
            if (pairData[index].pairKey == key)
                return index;
        return {};
    }

    const std::map<TKey, TValue>& CachedDictionary() const // made once, when first needed
    {
        if (!cachedDictionary)
        {
            cachedDictionary.emplace();
            for (const auto& pair : pairData)
                if (!cachedDictionary->insert_or_assign(pair.pairKey, pair.pairValue).second)
                    CustomDebug::LogError("Duplicate keys in serializable dicitonary");
        }
        return *cachedDictionary;
    }

private:
    mutable std::optional<std::map<TKey, TValue>> cachedDictionary;

    REFLECT(SerializableDictionary, pairData)
};

using ConfigIntInt = SerializableDictionary<std::string, std::string>; // whoever reads it makes numbers of its texts
