#include "engine/FieldAttribute.h"

#include "engine/Log.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

// Filled by static objects of other files, so it is made when first needed.
static std::unordered_map<const FieldInfo*, const FieldAttribute*>& Attributes()
{
    static std::unordered_map<const FieldInfo*, const FieldAttribute*> attributes;
    return attributes;
}

FieldAttribute::FieldAttribute(const TypeInfo* type, std::initializer_list<std::string_view> fields)
{
    for (const std::string_view name : fields)
        if (const auto field = std::ranges::find(type->fields, name, &FieldInfo::name); field != type->fields.end())
            Attributes()[&*field] = this;
        else
            Log::Error(std::string(type->name) + " has no field " + std::string(name) + " that could be checked");
}

const FieldAttribute* FieldAttribute::Of(const FieldInfo& field)
{
    const auto found = Attributes().find(&field);
    return found == Attributes().end() ? nullptr : found->second;
}

std::string FieldAttribute::MistakeIn(const FieldInfo& field, void* value)
{
    const FieldAttribute* attribute = Of(field);
    return attribute ? attribute->Check(*field.type, value) : "";
}

std::string MinAttribute::Check(const ValueType& type, void* value) const
{
    const auto raise = [this]<class Number>(Number* number) {
        return std::exchange(*number, std::max(*number, static_cast<Number>(min))) < *number;
    };
    const bool isTooLow =
        type.kind == ValueKind::Int ? raise(static_cast<int32_t*>(value)) : raise(static_cast<float*>(value));
    return isTooLow ? "must be at least " + std::to_string(min) : "";
}

std::string EnumArrayAttribute::Check(const ValueType& type, void* value) const
{
    const int32_t last = std::ranges::max(EnumType.values, {}, [](const auto& named) { return named.second; }).second;
    const bool isWhole = std::cmp_equal(type.Count(value), last + 1);
    return isWhole ? "" : "must have an item for each " + std::string(EnumType.name);
}

std::string EnumFlagsAttribute::Check(const ValueType& type, void* value) const
{
    int32_t unnamed = *static_cast<int32_t*>(value);
    for (const auto& [name, flag] : type.Enum()->values)
        unnamed &= ~flag;
    return unnamed ? "must join values of " + std::string(type.Enum()->name) : "";
}

std::string ButtonAttribute::Check(const ValueType&, void* value) const
{
    const std::string& name = *static_cast<std::string*>(value);
    bool isThere = name.empty();
    for (const MethodTable* table = operations; table && !isThere; table = table->base)
        isThere = std::ranges::count(table->methods, name, [](const auto& method) { return method.first; }) > 0;
    return isThere ? "" : "must be an operation's name";
}

std::string ResourceLinkAttribute::Check(const ValueType& type, void* value) const
{
    const std::string& link = *static_cast<std::string*>(type.Record()->fields.front().In(value));
    return link.empty() || link.starts_with(resourceType + "/") ? "" : "must be one of the " + resourceType;
}
