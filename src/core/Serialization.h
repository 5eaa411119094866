#pragma once

#include "core/CustomDebug.h"
#include "core/Json.h"
#include "engine/FieldAttribute.h"

// Stores named values, values of any reflected type, and the fields in which two objects differ. Used only by tests.
namespace Serialization
{
// A field's name, and a value for it as JSON.
struct SerializedField
{
    std::string field, jsonValue;

    void ApplyValue(ReflectedPart object) const; // does nothing if the object has no such field

    REFLECT(SerializedField, field, jsonValue)
};

class SerializeUtility
{
public:
    // The field of that name, from the class itself or its nearest base
    static const FieldInfo* GetDeepField(const TypeInfo& type, std::string_view name);
    static std::vector<const FieldInfo*> GetDeepFields(const TypeInfo& type); // own fields first, then each base's

    // The fields that have this attribute, by name, with their current values
    template <class Attribute>
    static std::map<std::string_view, TypeInfo::BoundField> FindFields(ReflectedPart object)
    {
        std::map<std::string_view, TypeInfo::BoundField> found;
        for (const TypeInfo::BoundField& field : object.type->FieldsOf(object.object))
            if (dynamic_cast<const Attribute*>(FieldAttribute::Of(*field.info)))
                found.insert_or_assign(field.info->name, field);
        return found;
    }

    // Every reflected field of `instance` that `reference` has with another value.
    static std::vector<SerializedField> DiffFields(ReflectedPart reference, ReflectedPart instance);
};

// A value of any reflected type, stored together with the type's name. It can only be read as that type.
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

ENUM(SerializedType, Boolean = 1, Integer = 2, Float = 3, String = 4, ObjectReference = 5, Vector2 = 6, Vector3 = 7,
     Vector4 = 8, Rect = 9, AnimationCurve = 10, Bounds = 11, Gradient = 12, Quaternion = 13, Generic = 14)

// A named value of the type in parameterType. Only the first seven types can hold a value.
class SerializedValue
{
public:
    SerializedValue() = default;
    SerializedValue(SerializedType type, std::string name) : parameterType(type), parameterName(std::move(name)) {}
    template <class T>
    SerializedValue(const T& value, std::string name) : SerializedValue(SlotFor<T>().first, std::move(name))
    {
        SetValue(value);
    }

    SerializedType parameterType{};
    std::string parameterName;

    template <class T>
    void SetParameterType()
    {
        parameterType = SlotFor<T>().first;
    }
    template <class T>
    void SetValue(const T& value) // does nothing if parameterType is another type
    {
        const auto [type, slot] = SlotFor<T>();
        if (parameterType == type)
            this->*slot = static_cast<std::remove_reference_t<decltype(this->*slot)>>(value);
    }
    template <class T>
    std::optional<T> Value() const // none if parameterType is another type
    {
        const auto [type, slot] = SlotFor<T>();
        return parameterType == type ? std::optional(static_cast<T>(this->*slot)) : std::nullopt;
    }

private:
    template <class T>
    static constexpr auto SlotFor()
    {
        using Self = SerializedValue;
        if constexpr (std::is_enum_v<T> || std::is_same_v<T, int32_t>)
            return std::pair(SerializedType::Integer, &Self::intValue);
        else if constexpr (std::is_same_v<T, bool>)
            return std::pair(SerializedType::Boolean, &Self::boolValue);
        else if constexpr (std::is_same_v<T, float>)
            return std::pair(SerializedType::Float, &Self::floatValue);
        else if constexpr (std::is_same_v<T, std::string>)
            return std::pair(SerializedType::String, &Self::stringValue);
        else if constexpr (std::is_same_v<T, Ref<SceneObject>>)
            return std::pair(SerializedType::ObjectReference, &Self::objectValue);
        else if constexpr (std::is_same_v<T, ::Vector2>)
            return std::pair(SerializedType::Vector2, &Self::vector2Value);
        else
        {
            static_assert(std::is_same_v<T, ::Vector3>, "a parameter can't be of this type");
            return std::pair(SerializedType::Vector3, &Self::vector3Value);
        }
    }

    bool boolValue = false;
    int32_t intValue = 0;
    float floatValue = 0;
    std::string stringValue;
    Ref<SceneObject> objectValue;
    ::Vector2 vector2Value;
    ::Vector3 vector3Value;

    REFLECT(SerializedValue, parameterType, parameterName, boolValue, intValue, floatValue, stringValue, objectValue,
            vector2Value, vector3Value)
};
} // namespace Serialization

template <class TKey, class TValue>
struct SerializablePair
{
    TKey pairKey{};
    TValue pairValue{};

    REFLECT(SerializablePair, pairKey, pairValue)
};

// A map that is written as a list of pairs, in any order. If a key is repeated, its last value counts.
template <class TKey, class TValue>
class SerializableDictionary
{
public:
    std::vector<SerializablePair<TKey, TValue>> pairData;

    size_t Count() const { return pairData.size(); }

    const TValue* TryGetValue(const TKey& key) const // null if it isn't there
    {
        const auto found = CachedDictionary().find(key);
        return found == CachedDictionary().end() ? nullptr : &found->second;
    }

    std::vector<TKey> Keys() const
    {
        std::vector<TKey> keys;
        for (const auto& [key, value] : CachedDictionary())
            keys.push_back(key);
        return keys;
    }

    std::optional<size_t> TryGetIndexOfKey(const TKey& key) const // the last one if the key is repeated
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
