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

// REFLECT(Type, fields...) inside a class lists the fields that are copied with an object, written to JSON and set from
// tables (Table.h). The fields of a reflected base class are included without being listed. ENUM(Type, A = 1, B...)
// declares an enumeration with its names. REFLECT_METHODS(Type, methods...) lists methods that can be called by name.
//
// For a class that many files use, the list can be compiled just once: REFLECT_IN_SOURCE(Type) inside the class, and
// REFLECT_FIELDS(Type, fields...) in its source file.

class Component;
struct ComponentType;
struct TypeInfo;

// An object, seen as its own class or as one of its base classes.
struct ReflectedPart
{
    const TypeInfo* type = nullptr;
    void* object = nullptr; // points to the object's part of that type
};

enum class ValueKind
{
    Bool,
    Int, // int32_t
    Int64, // int64_t
    Float,
    Double,
    Text,
    Enum,
    Record, // a reflected class, or a plain type such as Vector2
    List,
    Map,
    Curve,
    Reference, // Ref<T>
    Shared, // types that tables can't set, such as std::shared_ptr<T>, whose copies share the object
};

struct EnumInfo
{
    std::string_view name;
    std::vector<std::pair<std::string_view, int32_t>> values; // in order of declaration

    EnumInfo(std::string_view name, std::string_view declaration);
    std::string_view NameOf(int32_t value) const; // empty for a value without a name
    std::optional<int32_t> ValueOf(std::string_view valueName) const;
};

// Describes a type at run time. Its functions take values of that type as void pointers.
class ValueType
{
public:
    constexpr ValueType(ValueKind kind) : kind(kind) {}
    constexpr virtual ~ValueType() = default;

    const ValueKind kind;

    virtual void Copy(void* to, const void* from) const = 0;
    virtual size_t PlainSize() const = 0; // size in bytes if the value can be copied byte by byte; otherwise 0

    // Record: the fields of a record. Item: the type of the items in a list or a map.
    virtual const TypeInfo* Record() const { return nullptr; }
    virtual const ValueType* Item() const { return nullptr; }
    virtual const EnumInfo* Enum() const { return nullptr; }

    // Lists
    virtual size_t Count(const void*) const { return 0; }
    virtual void Resize(void*, size_t) const {}
    virtual void* At(void*, size_t) const { return nullptr; }

    // Maps. Keys are given as text; numbers and enumerations in decimal.
    virtual std::vector<std::string> Keys(const void*) const { return {}; }
    virtual void* AtKey(void*, const std::string&) const { return nullptr; } // adds the key if it is missing
    virtual bool HasTextKeys() const { return true; }

    // References. A table can refer to an object by its name if there is a ReferencesByName for its class.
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
    ReflectedPart (*base)(void* object); // the nearest reflected base class; its `type` is null if there is none

    struct BoundField
    {
        const FieldInfo* info;
        void* value;
    };
    // All fields, those of the base classes first.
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

// REFLECT and REFLECT_METHODS overload these functions for their class. A derived class without the macros gets the
// overload of its base class. AskedBy<T> excludes T's own overload, to find that of its base class.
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

// Defined in Component.h.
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
// Constant, so that no code has to set it up when the program starts.
template <class T>
inline constexpr typename ValueTypeFor<T>::Type valueTypeOf;

#define REFLECT_FIELD(Type, field) {#field, &valueTypeOf<decltype(Type::field)>, offsetof(Type, field)},
#define REFLECT_METHOD(Type, method) {#method, [](void* object) { static_cast<Type*>(object)->method(); }},

// TypeInfoOfThisClass is a template, so that the list is compiled only in files that use it.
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
