#pragma once

#include "engine/Reflect.h"

#include <initializer_list>
#include <string>
#include <string_view>

// A condition that a table's value must meet besides its type. The file that relies on it declares it in this way:
//
//     static const MinAttribute masses(TypeInfoOf<WeaponRow>(), {"mass"}, 0.01f);
class FieldAttribute
{
public:
    static const FieldAttribute* Of(const FieldInfo& field); // none if the field has no condition
    // Checks a value that a table has just set. Returns what is wrong with it, or an empty text.
    static std::string MistakeIn(const FieldInfo& field, void* value);

protected:
    FieldAttribute(const TypeInfo* type, std::initializer_list<std::string_view> fields);
    virtual ~FieldAttribute() = default;

    virtual std::string Check(const ValueType& type, void* value) const = 0; // may correct the value
};

// The number must be at least `min`. A lower one is replaced by `min`.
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

// The list is indexed by an enumeration, and must have an item for each of its values.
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

// The number must be a combination of the enumeration's flags, without any other bits.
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

// The text must be the name of one of `operations`, or empty.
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

// The link must begin with `resourceType` and a slash, or be empty.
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
