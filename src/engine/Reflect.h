#pragma once

#include "engine/Curve.h"
#include "engine/Macros.h"
#include "engine/Maths.h"
#include "engine/Ref.h"

#include <concepts>
#include <cstddef>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// REFLECT(Type, fields...) inside a class lists what a designer may set, what a copy takes over and what a record
// stores, in this order; a reflected base class comes first by itself. ENUM(Type, A = 1, B...) declares an
// enumeration with its names. REFLECT_METHODS(Type, methods...) lists what may be called by name.
//
// What many files use is compiled once: REFLECT_IN_SOURCE(Type) inside the class, and the list beside its functions,
// REFLECT_FIELDS(Type, fields...).

class Component;
struct ComponentType;
struct TypeInfo;

// An object seen as one of its classes.
struct ReflectedPart
{
    const TypeInfo* type = nullptr;
    void* object = nullptr; // of exactly that type
};

enum class ValueKind
{
    Bool,
    Int,   // int32_t
    Int64, // int64_t
    Float,
    Double,
    Text,
    Enum,
    Record, // a reflected class, or a vector, colour, rectangle
    List,
    Map,
    Curve,
    Reference, // Ref<T>
    Shared,    // std::shared_ptr<T>, const T*: an asset or a part of it that copies share; not in tables
};

struct EnumInfo
{
    std::string_view name;
    std::vector<std::pair<std::string_view, int32_t>> values; // in order of declaration

    EnumInfo(std::string_view name, std::string_view declaration);
    std::string_view NameOf(int32_t value) const; // empty for a value without a name
    std::optional<int32_t> ValueOf(std::string_view valueName) const;
};

// How to handle a value whose type is known only at run time. `value` always points at a whole one.
class ValueType
{
public:
    constexpr ValueType(ValueKind kind) : kind(kind) {}
    constexpr virtual ~ValueType() = default;

    const ValueKind kind;

    virtual void Copy(void* to, const void* from) const = 0;
    virtual size_t PlainSize() const = 0; // bytes, if copying them is copying the value; otherwise 0

    // Of a record: its fields. Of a list or a map: the type of what it holds.
    virtual const TypeInfo* Record() const { return nullptr; }
    virtual const ValueType* Item() const { return nullptr; }
    virtual const EnumInfo* Enum() const { return nullptr; }

    // Lists
    virtual size_t Count(const void*) const { return 0; }
    virtual void Resize(void*, size_t) const {}
    virtual void* At(void*, size_t) const { return nullptr; }

    // Maps. Keys are text or, for numbers and enumerations, their decimal form.
    virtual std::vector<std::string> Keys(const void*) const { return {}; }
    virtual void* AtKey(void*, const std::string&) const { return nullptr; } // made if it is missing
    virtual bool HasTextKeys() const { return true; }

    // References. Tables name what somebody finds for them, see ReferencesByName.
    virtual bool CanReferByName() const { return false; }
    virtual bool ReferByName(void*, std::string_view) const { return false; } // false: there is nothing of that name
};

struct FieldInfo
{
    std::string_view name;
    const ValueType* type;
    size_t offset; // bytes from the beginning of the declaring class

    void* In(void* object) const { return static_cast<std::byte*>(object) + offset; }
};

struct TypeInfo
{
    std::string_view name;
    std::span<const FieldInfo> fields; // the class's own
    ReflectedPart (*base)(void* object); // the nearest reflected base; without a type if there is none

    struct BoundField
    {
        const FieldInfo* info;
        void* value;
    };
    // Every field with those of the bases first.
    std::vector<BoundField> FieldsOf(void* object) const;
    std::optional<BoundField> Find(void* object, std::string_view fieldName) const;
};

struct MethodTable
{
    std::vector<std::pair<std::string_view, void (*)(void* object)>> methods;
    const MethodTable* base;
};

template <class Asker>
struct AskedBy
{
};

// The nearest overload for a class is its own or its nearest base's; a class asks for its base by naming itself.
template <class Asker>
ReflectedPart ReflectedPartOf(void*, AskedBy<Asker>)
{
    return {};
}
template <class Asker>
const MethodTable* MethodTableOf(void*, AskedBy<Asker>)
{
    return nullptr;
}

template <class T>
ReflectedPart Reflected(T& object)
{
    return ReflectedPartOf(const_cast<std::remove_const_t<T>*>(&object), AskedBy<void>{});
}
template <class T>
const TypeInfo* TypeInfoOf()
{
    return ReflectedPartOf(static_cast<T*>(nullptr), AskedBy<void>{}).type;
}

// What the engine knows of a component's class, see Component.h; none for a record.
template <class T>
const ComponentType& MakeComponentType();
template <class T>
const ComponentType* ComponentTypeIfAny()
{
    if constexpr (std::is_base_of_v<Component, T>)
        return &MakeComponentType<T>();
    else
        return nullptr;
}

template <class T>
const ValueType& ValueTypeOf();
template <class T>
struct ValueTypeFor;
// Constant, as all that is listed here: no code runs to set it up.
template <class T>
inline constexpr typename ValueTypeFor<T>::Type valueTypeOf;

#define REFLECT_FIELD(Type, field) {#field, &valueTypeOf<decltype(Type::field)>, offsetof(Type, field)},
#define REFLECT_METHOD(Type, method) {#method, [](void* object) { static_cast<Type*>(object)->method(); }},

// A template, so that files that only include the class don't compile its list.
#define REFLECT(Type, ...)                                                                                             \
    template <class Itself = Type>                                                                                     \
    static const TypeInfo& TypeInfoOfThisClass() REFLECT_INFO(#Type, Itself __VA_OPT__(, ) __VA_ARGS__)                \
        REFLECT_PART(Type, TypeInfoOfThisClass<>)

#define REFLECT_IN_SOURCE(Type)                                                                                        \
    static const TypeInfo& TypeInfoOfThisClass();                                                                      \
    static const ComponentType* ComponentTypeOfThisClass();                                                            \
    template <class Asker>                                                                                             \
        requires(std::is_same_v<Asker, Type>)                                                                          \
    friend const ComponentType& ComponentTypeInSource(Type*, AskedBy<Asker>)                                           \
    {                                                                                                                  \
        return *Type::ComponentTypeOfThisClass();                                                                      \
    }                                                                                                                  \
    REFLECT_PART(Type, TypeInfoOfThisClass)

#define REFLECT_FIELDS(Type, ...)                                                                                      \
    const TypeInfo& Type::TypeInfoOfThisClass() REFLECT_INFO(#Type, Type __VA_OPT__(, ) __VA_ARGS__)                   \
        const ComponentType* Type::ComponentTypeOfThisClass()                                                          \
    {                                                                                                                  \
        return ComponentTypeIfAny<Type>();                                                                             \
    }

#define REFLECT_INFO(typeName, Type, ...)                                                                              \
    {                                                                                                                  \
        static constexpr FieldInfo listed[] = {FOR_EACH(REFLECT_FIELD, Type __VA_OPT__(, ) __VA_ARGS__){}};            \
        static constexpr TypeInfo info{typeName, {listed, std::size(listed) - 1}, [](void* object) {                   \
                                           return ReflectedPartOf(static_cast<Type*>(object), AskedBy<Type>{});        \
                                       }};                                                                             \
        return info;                                                                                                   \
    }

#define REFLECT_PART(Type, info)                                                                                       \
    template <class Asker>                                                                                             \
        requires(!std::is_same_v<Asker, Type>)                                                                         \
    friend ReflectedPart ReflectedPartOf(Type* object, AskedBy<Asker>)                                                 \
    {                                                                                                                  \
        return {&Type::info(), object};                                                                                \
    }

#define REFLECT_METHODS(Type, ...)                                                                                     \
    template <class Itself = Type>                                                                                     \
    static const MethodTable& MethodsOfThisClass()                                                                     \
    {                                                                                                                  \
        static const MethodTable table{{FOR_EACH(REFLECT_METHOD, Itself, __VA_ARGS__)},                                \
                                       MethodTableOf(static_cast<Itself*>(nullptr), AskedBy<Itself>{})};               \
        return table;                                                                                                  \
    }                                                                                                                  \
    template <class Asker>                                                                                             \
        requires(!std::is_same_v<Asker, Type>)                                                                         \
    friend const MethodTable* MethodTableOf(Type*, AskedBy<Asker>)                                                     \
    {                                                                                                                  \
        return &Type::MethodsOfThisClass<>();                                                                          \
    }

#define ENUM(Type, ...)                                                                                                \
    enum class Type : int32_t                                                                                          \
    {                                                                                                                  \
        __VA_ARGS__                                                                                                    \
    };                                                                                                                 \
    inline const EnumInfo& EnumInfoOf(Type*)                                                                           \
    {                                                                                                                  \
        static const EnumInfo info{#Type, #__VA_ARGS__};                                                               \
        return info;                                                                                                   \
    }

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E* e) { EnumInfoOf(e); };

template <NamedEnum E>
std::string_view EnumName(E value)
{
    return EnumInfoOf(static_cast<E*>(nullptr)).NameOf(static_cast<int32_t>(value));
}

template <NamedEnum E>
std::optional<E> EnumFromName(std::string_view name)
{
    const auto value = EnumInfoOf(static_cast<E*>(nullptr)).ValueOf(name);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

#include "engine/ReflectValues.h"
