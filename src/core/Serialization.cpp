/*
 * Applies, lists and compares the reflected fields of objects, with JSON as the common form of
 * their values. DiffFields yields entries that ApplyValue can write into another object, matching
 * fields by name. TypeName supplies the label by which a JSONSerializedValue recognizes its type.
 */
#include "core/Serialization.h"
#include "core/JSONParser.h"
#include "core/JSONSerializer.h"

namespace Serialization
{
void SerializedField::ApplyValue(ReflectedPart object) const
{
    if (!object.type)
        return;
    const auto found = object.type->Find(object.object, field);
    if (!found)
        return;
    try
    {
        // The text is parsed as the type of the field found, not of the field it came from.
        // Parsing ends before Set begins, so unreadable text leaves the field untouched.
        JsonFields::Set(*found->info->type, found->value, JSONParser::Parse(jsonValue, found->info->type));
    }
    catch (const JsonError& error)
    {
        CustomDebug::LogWarning(field + " stays as it is: " + error.what());
    }
}

std::vector<const FieldInfo*> SerializeUtility::GetDeepFields(const TypeInfo& type)
{
    std::vector<const FieldInfo*> all;
    for (const TypeInfo* part = &type; part; part = part->base(nullptr).type)
        for (const FieldInfo& field : part->fields)
            all.push_back(&field);
    return all;
}

const FieldInfo* SerializeUtility::GetDeepField(const TypeInfo& type, std::string_view name)
{
    const std::vector<const FieldInfo*> all = GetDeepFields(type);
    // Takes the first match. As the class's own fields come before those of its bases, a field
    // hides one of the same name further up.
    const auto found = std::ranges::find(all, name, &FieldInfo::name);
    return found == all.end() ? nullptr : *found;
}

std::vector<SerializedField> SerializeUtility::DiffFields(ReflectedPart reference, ReflectedPart instance)
{
    std::vector<SerializedField> differences;
    for (const auto& [info, value] : instance.type->FieldsOf(instance.object))
    {
        const auto other = reference.type->Find(reference.object, info->name);
        if (!other)
            continue;
        const std::string json = JSONSerializer::Write(*info->type, value);
        // Comparing the written JSON works for all field types without an equality operator for
        // each.
        if (json == JSONSerializer::Write(*other->info->type, other->value))
            continue;
        differences.push_back({std::string(info->name), json});
        CustomDebug::Log(differences.back().field + " : " + json);
    }
    return differences;
}

std::string JSONSerializedValue::TypeName(const ValueType& type)
{
    // Indexed by ValueKind in the default case below, so the order must match the enum's first
    // values. The names are also stored with values, and a value whose stored name differs can't
    // be read.
    constexpr std::string_view plainNames[] = {"bool", "int", "long", "float", "double", "text"};
    switch (type.kind)
    {
    case ValueKind::Record: return std::string(type.Record()->name);
    case ValueKind::Enum: return std::string(type.Enum()->name);
    case ValueKind::List: return "list of " + TypeName(*type.Item());
    case ValueKind::Map: return (type.HasTextKeys() ? "map of " : "numbered map of ") + TypeName(*type.Item());
    case ValueKind::Curve: return "curve";
    case ValueKind::Reference:
    case ValueKind::Shared: return "other";
    default: return std::string(plainNames[static_cast<size_t>(type.kind)]);
    }
}
} // namespace Serialization
