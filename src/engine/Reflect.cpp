/*
 * Looks up enumeration names and reflected fields at run time. EnumInfo parses the text of a
 * declaration once and then searches the resulting list. TypeInfo walks from a class to its
 * reflected bases through base(), which also adjusts the object pointer.
 */
#include "engine/Reflect.h"

#include <charconv>

static std::string_view Trimmed(std::string_view text)
{
    const size_t first = text.find_first_not_of(" \t\n");
    if (first == text.npos)
        return {};
    return text.substr(first, text.find_last_not_of(" \t\n") + 1 - first);
}

// `declaration` is the text between the enumeration's braces. Values are decimal, or one more than the value before.
EnumInfo::EnumInfo(std::string_view name, std::string_view declaration) : name(name)
{
    // Holds the value for the next name: "A = 4, B" gives A 4 and B 5.
    int32_t next = 0;
    while (!declaration.empty())
    {
        const size_t end = std::min(declaration.find(','), declaration.size());
        const std::string_view item = declaration.substr(0, end);
        // Skips the comma too; the last item has none, hence the limit.
        declaration.remove_prefix(std::min(end + 1, declaration.size()));

        const size_t equals = item.find('=');
        if (equals != item.npos)
        {
            const std::string_view digits = Trimmed(item.substr(equals + 1));
            std::from_chars(digits.data(), digits.data() + digits.size(), next);
        }
        // A trailing comma leaves an empty item, which is skipped. The stored names point into the
        // declaration's text, so it must outlive this object.
        if (const std::string_view valueName = Trimmed(item.substr(0, equals)); !valueName.empty())
            values.emplace_back(valueName, next++);
    }
}

std::string_view EnumInfo::NameOf(int32_t value) const
{
    // If names share a value, the first declared wins.
    for (const auto& [valueName, number] : values)
        if (number == value)
            return valueName;
    return {};
}

std::optional<int32_t> EnumInfo::ValueOf(std::string_view wanted) const
{
    for (const auto& [valueName, number] : values)
        if (valueName == wanted)
            return number;
    return {};
}

std::vector<TypeInfo::BoundField> TypeInfo::FieldsOf(void* object) const
{
    std::vector<BoundField> all;
    // The recursion ends at a class without a reflected base, whose type is null.
    if (const ReflectedPart part = base(object); part.type)
        all = part.type->FieldsOf(part.object);
    for (const FieldInfo& field : fields)
        all.push_back({&field, field.In(object)});
    return all;
}

std::optional<TypeInfo::BoundField> TypeInfo::Find(void* object, std::string_view fieldName) const
{
    // Own fields come first, so they hide base fields of the same name.
    for (const FieldInfo& field : fields)
        if (field.name == fieldName)
            return BoundField{&field, field.In(object)};
    const ReflectedPart part = base(object);
    return part.type ? part.type->Find(part.object, fieldName) : std::nullopt;
}
