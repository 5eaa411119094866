#include "ValuePath.h"

#include "DriverCommands.h"
#include "engine/Component.h"
#include "engine/SceneObject.h"

#include <charconv>
#include <cmath>

struct Value
{
    const ValueType* type = nullptr;
    void* value = nullptr;
};

static nlohmann::json ToJson(Value value);

static nlohmann::json ToJson(float number)
{
    if (!std::isfinite(number))
        return std::isnan(number) ? "not a number" : number > 0 ? "infinity" : "-infinity";
    char digits[32];
    const auto end = std::to_chars(digits, digits + sizeof(digits), number).ptr;
    double shortest = 0; // 0.1f as 0.1, not as 0.10000000149
    std::from_chars(digits, end, shortest);
    return shortest;
}

static nlohmann::json ToJson(const TypeInfo& type, void* object)
{
    nlohmann::json record = nlohmann::json::object();
    for (const auto& field : type.FieldsOf(object))
        record[std::string(field.info->name)] = ToJson({field.info->type, field.value});
    return record;
}

static nlohmann::json NameOf(const AnyRef& reference)
{
    if (const auto* object = dynamic_cast<const SceneObject*>(reference.Object()))
        return object->Name();
    if (const auto* component = dynamic_cast<const Component*>(reference.Object()))
        return component->Owner()->Name();
    return nullptr;
}

static nlohmann::json ToJson(Value value)
{
    const auto& [type, at] = value;
    switch (type->kind)
    {
    case ValueKind::Bool: return *static_cast<bool*>(at);
    case ValueKind::Int: return *static_cast<int32_t*>(at);
    case ValueKind::Int64: return *static_cast<int64_t*>(at);
    case ValueKind::Float: return ToJson(*static_cast<float*>(at));
    case ValueKind::Double: return *static_cast<double*>(at);
    case ValueKind::Text: return *static_cast<std::string*>(at);
    case ValueKind::Enum:
    {
        const int32_t number = *static_cast<int32_t*>(at);
        const std::string name(type->Enum()->NameOf(number));
        return name.empty() ? nlohmann::json(number) : nlohmann::json(name);
    }
    case ValueKind::Record: return ToJson(*type->Record(), at);
    case ValueKind::List:
    {
        nlohmann::json list = nlohmann::json::array();
        for (size_t i = 0; i < type->Count(at); i++)
            list.push_back(ToJson({type->Item(), type->At(at, i)}));
        return list;
    }
    case ValueKind::Map:
    {
        nlohmann::json map = nlohmann::json::object();
        for (const std::string& key : type->Keys(at))
            map[key] = ToJson({type->Item(), type->AtKey(at, key)});
        return map;
    }
    case ValueKind::Reference: return NameOf(*static_cast<AnyRef*>(at));
    case ValueKind::Curve:
    case ValueKind::Shared: break;
    }
    return nullptr;
}

static std::string TakePart(std::string& path)
{
    const size_t length = std::min(path.find('.'), path.size());
    const std::string part = path.substr(0, length);
    path.erase(0, length + 1);
    return part;
}

static std::optional<Value> Inside(Value value, const std::string& part)
{
    const auto& [type, at] = value;
    ReflectedPart record;
    if (type->kind == ValueKind::Record)
        record = {type->Record(), at};
    else if (type->kind == ValueKind::Reference)
    {
        if (auto* component = dynamic_cast<Component*>(static_cast<AnyRef*>(at)->Object()))
            record = component->GetType().fields(component);
    }
    else if (type->kind == ValueKind::List)
    {
        size_t index = 0;
        const auto [end, failure] = std::from_chars(part.data(), part.data() + part.size(), index);
        if (failure == std::errc() && end == part.data() + part.size() && index < type->Count(at))
            return Value{type->Item(), type->At(at, index)};
    }
    else if (type->kind == ValueKind::Map)
    {
        for (const std::string& key : type->Keys(at))
            if (key == part)
                return Value{type->Item(), type->AtKey(at, key)};
    }

    const auto field = record.type ? record.type->Find(record.object, part) : std::nullopt;
    return field ? std::optional(Value{field->info->type, field->value}) : std::nullopt;
}

static std::optional<nlohmann::json> FindIn(Value value, std::string path)
{
    while (!path.empty())
    {
        const auto inner = Inside(value, TakePart(path));
        if (!inner)
            return {};
        value = *inner;
    }
    return ToJson(value);
}

std::optional<nlohmann::json> FindValue(const std::string& wholePath)
{
    std::string path = wholePath;
    SceneObject* object = SceneObject::Find(TakePart(path));
    if (!object)
        return DriverCommands::StateOf(wholePath);

    const std::string part = TakePart(path);
    if (part == "isActive")
        return object->IsActive();
    if (part == "position" || part == "rotation")
    {
        Vector3 place = part == "position" ? object->Position() : object->Euler();
        return FindIn({&ValueTypeOf<Vector3>(), &place}, path);
    }

    for (Component* component : object->GetAll<Component>())
        if (component->GetType().name == part)
        {
            const ReflectedPart fields = component->GetType().fields(component);
            if (path.empty())
                return fields.type ? ToJson(*fields.type, fields.object) : nlohmann::json::object();
            const auto field = fields.type ? fields.type->Find(fields.object, TakePart(path)) : std::nullopt;
            return field ? FindIn({field->info->type, field->value}, path) : std::nullopt;
        }
    return {};
}
