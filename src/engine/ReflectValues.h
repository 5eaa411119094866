/*
 * Describes C++ types at compile time, so that code holding only a void pointer can copy, list,
 * resize or look up the value behind it. ValueTypeFor maps each type to a description class, and
 * ValueTypeOf returns the constant description itself. Lists and maps lead on to the description
 * of their items, so nested types unfold step by step. A type with no mapping of its own counts as
 * a record, whose fields come from REFLECT_PLAIN or else from TypeInfoOf. The casts are unchecked,
 * so a pointer must really point to the type that its description was made for.
 */
#pragma once

// The value types behind REFLECT. Included by Reflect.h only.

// The fields of a plain type such as Vector2, listed by REFLECT_PLAIN.
template <class T>
struct PlainRecord;

// The empty element after the listed fields isn't counted: for Vector2 with x and y the array has
// three elements and the count is 2. Both objects are static because the info refers to the array
// and callers keep a reference to the info.
#define REFLECT_PLAIN(Type, ...)                                                                                       \
    template <>                                                                                                        \
    struct PlainRecord<Type>                                                                                           \
    {                                                                                                                  \
        static const TypeInfo& Info()                                                                                  \
        {                                                                                                              \
            static constexpr FieldInfo listed[] = {FOR_EACH(REFLECT_FIELD, Type, __VA_ARGS__){}};                      \
            static constexpr TypeInfo info{                                                                            \
                #Type, {listed, std::size(listed) - 1}, [](void*) { return ReflectedPart{}; }};                        \
            return info;                                                                                               \
        }                                                                                                              \
    };

template <class T, ValueKind Kind>
class SimpleValue : public ValueType
{
public:
    constexpr SimpleValue() : ValueType(Kind) {}
    // Assigns with T's own operator, so strings and containers copy deeply. The target must
    // already be a constructed T, not raw memory.
    void Copy(void* to, const void* from) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
    // The size is given only for types whose bytes may be copied directly. Others, such as
    // std::string, give 0 and must go through Copy.
    size_t PlainSize() const override { return std::is_trivially_copyable_v<T> ? sizeof(T) : 0; }
};

template <class T>
class EnumValue : public SimpleValue<T, ValueKind::Enum>
{
public:
    // The null pointer carries only the type, by which overload resolution picks the right
    // EnumInfoOf.
    const EnumInfo* Enum() const override { return &EnumInfoOf(static_cast<T*>(nullptr)); }
};

template <class T>
class RecordValue : public SimpleValue<T, ValueKind::Record>
{
public:
    const TypeInfo* Record() const override
    {
        // PlainRecord is only declared for types without REFLECT_PLAIN, so the test fails for them
        // and TypeInfoOf is used. The listing must therefore come before the type's first use
        // here.
        if constexpr (requires { PlainRecord<T>::Info(); })
            return &PlainRecord<T>::Info();
        else
            return TypeInfoOf<T>();
    }
};

template <class T>
class ListValue : public SimpleValue<std::vector<T>, ValueKind::List>
{
    using List = std::vector<T>;

public:
    static_assert(!std::is_same_v<T, bool>, "a reflected list of bools has no addressable items; use int32_t");

    const ValueType* Item() const override { return &ValueTypeOf<T>(); }
    size_t Count(const void* list) const override { return static_cast<const List*>(list)->size(); }
    // Keeps the leading items and value-initialises new ones: growing from 2 to 5 integers adds
    // three zeros. Pointers obtained from At may be invalid afterwards.
    void Resize(void* list, size_t count) const override { static_cast<List*>(list)->resize(count); }
    // The index isn't checked and must be below Count.
    void* At(void* list, size_t index) const override { return &(*static_cast<List*>(list))[index]; }
};

template <class K, class V>
class MapValue : public SimpleValue<std::map<K, V>, ValueKind::Map>
{
    using Map = std::map<K, V>;
    static constexpr bool isText = std::is_same_v<K, std::string>;

public:
    const ValueType* Item() const override { return &ValueTypeOf<V>(); }
    bool HasTextKeys() const override { return isText; }

    std::vector<std::string> Keys(const void* map) const override
    {
        std::vector<std::string> keys;
        for (const auto& [key, value] : *static_cast<const Map*>(map))
        {
            // Other keys are written as decimal numbers, which AtKey parses back: key 12 becomes
            // "12" and then 12 again. Enum keys also appear as numbers, not names.
            if constexpr (isText)
                keys.push_back(key);
            else
                keys.push_back(std::to_string(static_cast<int64_t>(key)));
        }
        return keys;
    }

    // Adds a default value if the key is absent, so even a lookup can change the map. The pointer
    // stays valid while other keys are added, as std::map doesn't move its elements.
    void* AtKey(void* map, const std::string& key) const override
    {
        if constexpr (isText)
            return &(*static_cast<Map*>(map))[key];
        else
            return &(*static_cast<Map*>(map))[static_cast<K>(std::strtoll(key.c_str(), nullptr, 10))];
    }
};

// Lets tables refer to objects of class T by their names. The code that can find them registers a function:
//     static const ReferencesByName<LevelObject> pieces([](std::string_view name) { return FindPiece(name); });
template <class T>
class ReferencesByName
{
public:
    // Constructing the object is the whole registration: the finder goes into a static member for
    // this T, and a later registration replaces it.
    explicit ReferencesByName(Ref<T> (*finder)(std::string_view name)) { find = finder; }

private:
    template <class Value>
    friend class ReferenceValue;
    static inline Ref<T> (*find)(std::string_view name) = nullptr;
};

template <class T>
class ReferenceValue : public SimpleValue<Ref<T>, ValueKind::Reference>
{
public:
    bool CanReferByName() const override { return ReferencesByName<T>::find; }
    // Call it only if CanReferByName() is true, since the finder is called without a test. The
    // result is stored even if nothing was found, so a failed search overwrites the former
    // reference.
    bool ReferByName(void* reference, std::string_view name) const override
    {
        auto& found = *static_cast<Ref<T>*>(reference) = ReferencesByName<T>::find(name);
        return found.IsAlive();
    }
};

template <class T>
struct ValueTypeFor
{
    using Type = RecordValue<T>;
};
template <>
struct ValueTypeFor<bool>
{
    using Type = SimpleValue<bool, ValueKind::Bool>;
};
template <>
struct ValueTypeFor<int32_t>
{
    using Type = SimpleValue<int32_t, ValueKind::Int>;
};
template <>
struct ValueTypeFor<int64_t>
{
    using Type = SimpleValue<int64_t, ValueKind::Int64>;
};
template <>
struct ValueTypeFor<float>
{
    using Type = SimpleValue<float, ValueKind::Float>;
};
template <>
struct ValueTypeFor<double>
{
    using Type = SimpleValue<double, ValueKind::Double>;
};
template <>
struct ValueTypeFor<std::string>
{
    using Type = SimpleValue<std::string, ValueKind::Text>;
};
template <>
struct ValueTypeFor<Curve>
{
    using Type = SimpleValue<Curve, ValueKind::Curve>;
};
template <class E>
    requires std::is_enum_v<E>
struct ValueTypeFor<E>
{
    using Type = EnumValue<E>;
};
// A vector of vectors of floats gets a ListValue whose Item() is again a ListValue, and whose
// Item() in turn is the float description.
template <class T>
struct ValueTypeFor<std::vector<T>>
{
    using Type = ListValue<T>;
};
template <class K, class V>
struct ValueTypeFor<std::map<K, V>>
{
    using Type = MapValue<K, V>;
};
template <class T>
struct ValueTypeFor<Ref<T>>
{
    using Type = ReferenceValue<T>;
};

// Copies point to the same object, which must outlive them.
template <class T>
struct ValueTypeFor<const T*>
{
    using Type = SimpleValue<const T*, ValueKind::Shared>;
};
// Copies share ownership, so unlike with the raw pointer above, any remaining copy keeps the
// object alive.
template <class T>
struct ValueTypeFor<std::shared_ptr<T>>
{
    using Type = SimpleValue<std::shared_ptr<T>, ValueKind::Shared>;
};

template <class T>
const ValueType& ValueTypeOf()
{
    return valueTypeOf<T>;
}

REFLECT_PLAIN(Vector2, x, y)
REFLECT_PLAIN(Vector3, x, y, z)
REFLECT_PLAIN(Vector4, x, y, z, w)
REFLECT_PLAIN(Quaternion, x, y, z, w)
REFLECT_PLAIN(Color, r, g, b, a)
REFLECT_PLAIN(Rect, x, y, width, height)
REFLECT_PLAIN(Bounds, centre, extents)
REFLECT_PLAIN(Keyframe, time, value, inTangent, outTangent, tangentMode)
