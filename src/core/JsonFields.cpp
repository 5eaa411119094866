/*
 * Converts reflected fields to JsonValue trees and back by walking a ValueType recursively. Get
 * and Set each switch on the type's kind: plain kinds are copied directly, while lists, maps and
 * records call Get or Set again for what they contain. Kinds that the switch doesn't settle go to
 * the virtual methods of JsonFieldType, implemented at the end for untyped values and dates. No
 * text is parsed here, so Set relies on values that already hold the right alternative.
 */
#include "core/JsonFields.h"

#include "core/JSONSerializer.h"

#include <charconv>

// A value without a name is written as its digits in a text, so an unnamed 7 becomes "7" and not
// the number 7.
static JsonValue GetEnum(const EnumInfo& names, int32_t value)
{
    if (!JSONSerializer::SerializeEnumAsString)
        return value;
    const std::string_view name = names.NameOf(value);
    return name.empty() ? std::to_string(value) : std::string(name);
}

// A keyframe is a record by kind, but JsonValue can hold one whole. Get and Set ask this first, so
// that they don't split it into members.
static bool IsKeyframe(const ValueType& type) { return type.Record() == ValueTypeOf<Keyframe>().Record(); }

static JsonValue GetRecord(const TypeInfo& type, void* record)
{
    JsonValue::Object members;
    // Members that come back null are dropped, which keeps references and empty optionals out of
    // the object. An empty list isn't null and stays.
    for (const auto& [info, field] : type.FieldsOf(record))
        if (JsonValue value = JsonFields::Get(*info->type, field); !value.IsNull())
            members.push_back({std::string(info->name), std::move(value)});
    return members;
}

// Unlike GetRecord, this keeps entries whose value is null, so no key gets lost.
static JsonValue GetMap(const ValueType& type, void* map)
{
    JsonValue::Object members;
    for (const std::string& key : type.Keys(map))
    {
        int64_t number = 0;
        // Keys arrive as texts even if the map has number keys: "12" is turned back into 12 for
        // the output. The text form is still what AtKey needs below.
        if (!type.HasTextKeys())
            std::from_chars(key.data(), key.data() + key.size(), number);
        members.push_back({type.HasTextKeys() ? JsonValue(key) : JsonValue(number),
                           JsonFields::Get(*type.Item(), type.AtKey(map, key))});
    }
    return members;
}

JsonValue JsonFields::Get(const ValueType& type, const void* value)
{
    void* whole = const_cast<void*>(value); // not const, since some functions below can also write
    switch (type.kind)
    {
    case ValueKind::Bool: return *static_cast<const bool*>(value);
    case ValueKind::Int: return *static_cast<const int32_t*>(value);
    case ValueKind::Int64: return *static_cast<const int64_t*>(value);
    case ValueKind::Float: return *static_cast<const float*>(value);
    case ValueKind::Double: return *static_cast<const double*>(value);
    case ValueKind::Text: return *static_cast<const std::string*>(value);
    case ValueKind::Curve: return *static_cast<const Curve*>(value);
    case ValueKind::Enum: return GetEnum(*type.Enum(), *static_cast<const int32_t*>(value));
    case ValueKind::Map: return GetMap(type, whole);
    case ValueKind::Record:
        return IsKeyframe(type) ? JsonValue(*static_cast<const Keyframe*>(value)) : GetRecord(*type.Record(), whole);
    case ValueKind::List:
    {
        JsonValue::List items;
        for (size_t i = 0; i < type.Count(value); i++)
            items.push_back(Get(*type.Item(), type.At(whole, i)));
        return items;
    }
    // Null, so GetRecord leaves the reference out.
    case ValueKind::Reference: return {};
    case ValueKind::Shared: break;
    }
    // JsonFieldType gives its base the kind Shared, and the cast tells its subclasses from other
    // shared types, which are written as null.
    const auto* own = dynamic_cast<const JsonFieldType*>(&type);
    return own ? own->Get(value) : JsonValue();
}

// ---- From JSON to fields ----

template <class T>
static bool SetPlain(void* field, const JsonValue& value)
{
    // The alternative must match exactly, without conversion between number types: an int32_t 5
    // for a float field gives false and leaves the field alone.
    const T* plain = value.As<T>();
    if (plain)
        *static_cast<T*>(field) = *plain;
    return plain;
}

// Merges into the record: members without a matching field are skipped, and fields that the JSON
// doesn't name keep their values. True means only that the value was an object, since results for
// single members are ignored.
static bool SetRecord(const TypeInfo& type, void* record, const JsonValue& value)
{
    const auto* members = value.As<JsonValue::Object>();
    if (!members)
        return false;
    for (const JsonMember& member : *members)
        if (const auto field = type.Find(record, *member.key.As<std::string>()))
            JsonFields::Set(*field->info->type, field->value, member.value);
    return true;
}

static bool SetList(const ValueType& type, void* list, const JsonValue& value)
{
    const auto* items = value.As<JsonValue::List>();
    if (!items)
        return false;
    // Emptying the list first makes the items new. Otherwise a record that was there before could
    // keep values for members that the JSON leaves out.
    type.Resize(list, 0);
    type.Resize(list, items->size());
    // An item of the wrong type keeps its initial value and its place, so [1, "a", 3] still gives
    // a list of three.
    for (size_t i = 0; i < items->size(); i++)
        JsonFields::Set(*type.Item(), type.At(list, i), (*items)[i]);
    return true;
}

// Entries already in the map stay unless the JSON has their key, unlike in SetList. If a key
// occurs twice, the later value is set over the earlier one. Keys are expected as texts, even for
// number keys.
static bool SetMap(const ValueType& type, void* map, const JsonValue& value)
{
    const auto* members = value.As<JsonValue::Object>();
    if (!members)
        return false;
    for (const JsonMember& member : *members)
        JsonFields::Set(*type.Item(), type.AtKey(map, *member.key.As<std::string>()), member.value);
    return true;
}

bool JsonFields::Set(const ValueType& type, void* field, const JsonValue& value)
{
    switch (type.kind)
    {
    case ValueKind::Bool: return SetPlain<bool>(field, value);
    case ValueKind::Int:
    // An enum is stored as its number, so a text gives false here.
    case ValueKind::Enum: return SetPlain<int32_t>(field, value);
    case ValueKind::Int64: return SetPlain<int64_t>(field, value);
    case ValueKind::Float: return SetPlain<float>(field, value);
    case ValueKind::Double: return SetPlain<double>(field, value);
    case ValueKind::Text: return SetPlain<std::string>(field, value);
    case ValueKind::Curve: return SetPlain<Curve>(field, value);
    case ValueKind::Record:
        // A keyframe is accepted only as a finished Keyframe value; an object with the same
        // members gives false.
        return IsKeyframe(type) ? SetPlain<Keyframe>(field, value) : SetRecord(*type.Record(), field, value);
    case ValueKind::List: return SetList(type, field, value);
    case ValueKind::Map: return SetMap(type, field, value);
    case ValueKind::Reference: return false;
    case ValueKind::Shared: break;
    }
    const auto* own = dynamic_cast<const JsonFieldType*>(&type);
    return own && own->Set(field, value);
}

// ---- Field types that only JSON supports ----

void UntypedField::Copy(void* to, const void* from) const
{
    *static_cast<JsonValue*>(to) = *static_cast<const JsonValue*>(from);
}

JsonValue UntypedField::Get(const void* field) const { return *static_cast<const JsonValue*>(field); }

// Null is copied in as well, so the field changes even when the result is false.
bool UntypedField::Set(void* field, const JsonValue& value) const
{
    *static_cast<JsonValue*>(field) = value;
    return !value.IsNull();
}

void DateField::Copy(void* to, const void* from) const
{
    *static_cast<DateTime*>(to) = *static_cast<const DateTime*>(from);
}

// The date stays a DateTime inside the JsonValue; JSONCustomConverter::Serialize makes the tagged
// object from it.
JsonValue DateField::Get(const void* field) const { return *static_cast<const DateTime*>(field); }

// Takes only a DateTime, so a tagged object has to go through JSONCustomConverter::Deserialize
// first.
bool DateField::Set(void* field, const JsonValue& value) const
{
    const auto* date = value.As<DateTime>();
    if (date)
        *static_cast<DateTime*>(field) = *date;
    return date;
}
