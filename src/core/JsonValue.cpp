/*
 * Holds the parts of JsonValue that need the complete JsonMember, and converts dates, curves and
 * keyframes to and from plain JSON objects. Serialize picks a writer by the alternative that the
 * value holds, and Deserialize picks a reader by the text under "__type". The readers throw
 * JsonError for a malformed object, while values that the converter doesn't know pass through
 * unchanged.
 */
#include "core/JsonValue.h"

// Defaulted here and not in the class, where JsonMember is still incomplete although the variant
// holds a vector of it.
JsonValue::JsonValue() = default;
JsonValue::JsonValue(const JsonValue&) = default;
JsonValue::JsonValue(JsonValue&&) noexcept = default;
JsonValue& JsonValue::operator=(const JsonValue&) = default;
JsonValue& JsonValue::operator=(JsonValue&&) noexcept = default;
JsonValue::~JsonValue() = default;

// Searches in order, so the first of two equal keys wins. Number keys never match, and a value
// that isn't an object gives null. The pointer leads into this value and lasts only while its
// members stay as they are.
const JsonValue* JsonValue::Find(std::string_view key) const
{
    if (const auto* object = As<Object>())
        for (const JsonMember& member : *object)
            if (const auto* name = member.key.As<std::string>(); name && *name == key)
                return &member.value;
    return nullptr;
}

// ---- Converters ----

static const std::string typeKey = "__type", dateType = "DateTime", curveType = "AnimationCurve",
                         keyframeType = "Keyframe";

// Makes a std::string at once, so that the variant needn't choose an alternative for a character
// pointer.
static JsonValue Text(std::string_view text) { return std::string(text); }

// Writes no "__type": inside a curve, the place in "keys" is enough to recognise a keyframe.
static JsonValue WriteKeyframe(const Keyframe& key)
{
    return JsonValue::Object{{Text("inTangent"), key.inTangent},
                             {Text("outTangent"), key.outTangent},
                             {Text("tangentMode"), key.tangentMode},
                             {Text("time"), key.time},
                             {Text("value"), key.value}};
}

static JsonValue WriteCurve(const Curve& curve)
{
    JsonValue::List keys;
    for (const Keyframe& key : curve.Keys())
        keys.push_back(WriteKeyframe(key));
    return JsonValue::Object{{typeKey, curveType}, {Text("keys"), std::move(keys)}};
}

// Converts only the value itself. A list or object comes back as it is, so dates inside it need
// their own calls.
JsonValue JSONCustomConverter::Serialize(const JsonValue& value)
{
    if (const auto* date = value.As<DateTime>())
        return JsonValue::Object{{typeKey, dateType}, {Text("iso"), date->ToIso()}};
    if (const auto* curve = value.As<Curve>())
        return WriteCurve(*curve);
    if (const auto* key = value.As<Keyframe>())
        return WriteKeyframe(*key);
    return value;
}

// Accepts whole numbers too, since 1 may stand for 1.0. A missing member or another type, even
// int64_t or double, throws.
static float ReadNumber(const JsonValue& object, std::string_view name)
{
    const JsonValue* value = object.Find(name);
    if (const auto* whole = value ? value->As<int32_t>() : nullptr)
        return static_cast<float>(*whole);
    if (const auto* number = value ? value->As<float>() : nullptr)
        return *number;
    throw JsonError("a keyframe has no number " + std::string(name));
}

static Keyframe ReadKeyframe(const JsonValue& object)
{
    Keyframe key{.time = ReadNumber(object, "time"),
                 .value = ReadNumber(object, "value"),
                 .inTangent = ReadNumber(object, "inTangent"),
                 .outTangent = ReadNumber(object, "outTangent")};
    // Called only for its check: it throws unless the member is a number, so the result of Find
    // below can't be null. A float passes the check but leaves tangentMode at its default.
    ReadNumber(object, "tangentMode");
    if (const auto* mode = object.Find("tangentMode")->As<int32_t>())
        key.tangentMode = *mode;
    return key;
}

static JsonValue ReadCurve(const JsonValue& object)
{
    const JsonValue* list = object.Find("keys");
    // An empty list is allowed and gives a curve without keys; only a missing one or another type
    // is an error.
    if (!list || !list->As<JsonValue::List>())
        throw JsonError("a curve has no keys");
    std::vector<Keyframe> keys;
    // One bad key fails the whole curve. An item that isn't an object has no members to find and
    // so throws as well.
    for (const JsonValue& item : *list->As<JsonValue::List>())
        keys.push_back(ReadKeyframe(item));
    return Curve(std::move(keys));
}

static JsonValue ReadDate(const JsonValue& object)
{
    const JsonValue* value = object.Find("iso");
    const auto* text = value ? value->As<std::string>() : nullptr;
    // A missing member, a value that isn't a text and a text that can't be read all end as an
    // empty optional, with one error for the three.
    const auto date = text ? DateTime::FromIso(*text) : std::nullopt;
    if (!date)
        throw JsonError("a date isn't one");
    return *date;
}

JsonValue JSONCustomConverter::Deserialize(const JsonValue& object)
{
    const JsonValue* tag = object.Find(typeKey);
    const auto* type = tag ? tag->As<std::string>() : nullptr;
    if (!type)
        return object;
    if (*type == dateType)
        return ReadDate(object);
    if (*type == curveType)
        return ReadCurve(object);
    if (*type == keyframeType)
        return ReadKeyframe(object);
    // An unknown tag isn't an error, so objects that use "__type" for something else keep all
    // their members.
    return object;
}
