#pragma once

#include "engine/Reflect.h"

#include <initializer_list>
#include <string>
#include <string_view>

// What a table's value must be beside its type. The file that relies on it says so with a static object:
//
//     static const MinAttribute speeds(TypeInfoOf<WeaponGeneral>(), {"maxSpeed"}, 1);
class FieldAttribute
{
public:
    static const FieldAttribute* Of(const FieldInfo& field); // none for most
    // Of a value that a table has just set. Empty: nothing.
    static std::string MistakeIn(const FieldInfo& field, void* value);

protected:
    FieldAttribute(const TypeInfo* type, std::initializer_list<std::string_view> fields);
    virtual ~FieldAttribute() = default;

    virtual std::string Check(const ValueType& type, void* value) const = 0; // may mend it
};

// The lowest number allowed, which takes a lower one's place.
class MinAttribute : public FieldAttribute
{
public:
    MinAttribute(const TypeInfo* type, std::initializer_list<std::string_view> fields, float min)
        : FieldAttribute(type, fields), min(min)
    {
    }

private:
    std::string Check(const ValueType& type, void* value) const override;
    float min;
};

// A list with an item for each value of an enumeration, by its number.
class EnumArrayAttribute : public FieldAttribute
{
public:
    EnumArrayAttribute(const TypeInfo* type, std::initializer_list<std::string_view> fields, const EnumInfo& EnumType)
        : FieldAttribute(type, fields), EnumType(EnumType)
    {
    }

private:
    std::string Check(const ValueType& type, void* value) const override;
    const EnumInfo& EnumType;
};

// Several values of an enumeration joined, and nothing else.
class EnumFlagsAttribute : public FieldAttribute
{
public:
    EnumFlagsAttribute(const TypeInfo* type, std::initializer_list<std::string_view> fields)
        : FieldAttribute(type, fields)
    {
    }

private:
    std::string Check(const ValueType& type, void* value) const override;
};

// The name of an operation that can be called on such an object. It may also be empty.
class ButtonAttribute : public FieldAttribute
{
public:
    ButtonAttribute(const TypeInfo* type, std::initializer_list<std::string_view> fields, const MethodTable* operations)
        : FieldAttribute(type, fields), operations(operations)
    {
    }

private:
    std::string Check(const ValueType& type, void* value) const override;
    const MethodTable* operations;
};

// A link to one kind of assets, whose folder this is. It may also be empty.
class ResourceLinkAttribute : public FieldAttribute
{
public:
    ResourceLinkAttribute(const TypeInfo* type, std::initializer_list<std::string_view> fields,
                          std::string_view resourceType)
        : FieldAttribute(type, fields), resourceType(resourceType)
    {
    }

private:
    std::string Check(const ValueType& type, void* value) const override;
    std::string resourceType;
};
