#include "core/JSONParser.h"

#include "core/JsonFields.h"
#include "core/Utf8.h"
#include "engine/Text.h"

#include <charconv>
#include <unordered_map>

JsonValue JSONParser::Parse(std::string_view json, const ValueType* type)
{
    JSONParser parser(json);
    JsonValue value = parser.ReadValue(type);
    return parser.isTooDeep ? JsonValue() : value;
}

// ---- Words ----

static bool IsWhitespace(char32_t character)
{
    return (character >= 9 && character <= 13) || character == 0x20 || character == 0x85 || character == 0xa0 ||
           character == 0x1680 || (character >= 0x2000 && character <= 0x200a) || character == 0x2028 ||
           character == 0x2029 || character == 0x202f || character == 0x205f || character == 0x3000;
}

void JSONParser::SkipWhitespace()
{
    if (json.empty() && !isTooDeep)
        throw JsonError("the text ends too early");
    for (std::string_view next = json; !next.empty() && IsWhitespace(NextCharacter(next));)
        json = next;
}

std::string_view JSONParser::TakeWord()
{
    constexpr std::string_view wordBreak = "{}[],:\"";
    std::string_view rest = json;
    for (std::string_view next = rest; !rest.empty(); rest = next)
        if (const char32_t character = NextCharacter(next);
            IsWhitespace(character) ||
            (character < 0x80 && wordBreak.find(static_cast<char>(character)) != wordBreak.npos))
            break;
    const std::string_view word = json.substr(0, json.size() - rest.size());
    json = rest;
    return word;
}

JSONParser::Token JSONParser::NextToken()
{
    SkipWhitespace();
    if (json.empty())
        return Token::None;

    const auto take = [this](Token token) {
        json.remove_prefix(1);
        return token;
    };
    switch (json.front())
    {
    case '{': return Token::CurlyOpen;
    case '}': return take(Token::CurlyClose);
    case '[': return Token::SquareOpen;
    case ']': return take(Token::SquareClose);
    case ',': return take(Token::Comma);
    case ':': return Token::Colon;
    case '"': return Token::Text;
    default: break;
    }
    if (json.front() == '-' || (json.front() >= '0' && json.front() <= '9'))
        return Token::Number;

    const std::string_view word = TakeWord();
    return word == "false" ? Token::False : word == "true" ? Token::True : word == "null" ? Token::Null : Token::None;
}

bool JSONParser::TakeColon()
{
    if (NextToken() != Token::Colon)
        return false;
    json.remove_prefix(1);
    return true;
}

// ---- Values ----

JsonValue JSONParser::ReadValue(const ValueType* type) { return ReadValue(type, NextToken()); }

static int32_t ReadEnum(const EnumInfo& names, std::string_view text);

JsonValue JSONParser::ReadValue(const ValueType* type, Token token)
{
    if (const auto* own = dynamic_cast<const JsonFieldType*>(type))
        return ReadValue(own->ReadAs(), token);

    constexpr int32_t greatestDepth = 256;
    struct Level
    {
        int32_t& depth;
        ~Level() { depth--; }
    } level{++depth};
    if (depth > greatestDepth)
    {
        json = {};
        isTooDeep = true;
        return {};
    }

    const bool isKeyframe = type && type->Record() == ValueTypeOf<Keyframe>().Record();
    switch (token)
    {
    case Token::CurlyOpen:
        if (type && type->kind == ValueKind::Record && !isKeyframe)
            return ReadRecord(*type->Record());
        return ReadMap(type && type->kind == ValueKind::Map ? type : nullptr);
    case Token::SquareOpen: return ReadList(type && type->kind == ValueKind::List ? type->Item() : nullptr);
    case Token::Text:
    {
        std::string text = ReadText();
        if (type && type->kind == ValueKind::Enum)
            return ReadEnum(*type->Enum(), text);
        return text;
    }
    case Token::Number: return ReadNumber(type);
    case Token::True: return true;
    case Token::False: return false;
    default: return {};
    }
}

static const ValueType* FindFieldType(const TypeInfo& type, std::string_view name)
{
    for (const FieldInfo& field : type.fields)
        if (field.name == name)
            return field.type;
    const TypeInfo* base = type.base(nullptr).type;
    return base ? FindFieldType(*base, name) : nullptr;
}

JsonValue JSONParser::ReadRecord(const TypeInfo& type)
{
    JsonValue::Object members;
    for (;;)
        switch (NextToken())
        {
        case Token::None: return {};
        case Token::CurlyOpen: json.remove_prefix(1); break;
        case Token::CurlyClose: return members;
        case Token::Comma: break;
        default:
            std::string name = ReadText();
            if (!TakeColon())
                return {};
            const ValueType* field = FindFieldType(type, name);
            JsonValue value = ReadValue(field);
            if (field)
                members.push_back({std::move(name), std::move(value)});
        }
}

static std::string ToKey(const JsonValue& key, bool isText)
{
    if (const auto* whole = key.As<int32_t>())
        return std::to_string(*whole);
    const auto* text = key.As<std::string>();
    if (!text || (!isText && text->find_first_not_of("-0123456789") != text->npos))
        throw JsonError("a key is of the wrong type");
    return *text;
}

JsonValue JSONParser::ReadMap(const ValueType* type)
{
    const bool hasTextKeys = !type || type->HasTextKeys();
    JsonValue::Object members;
    std::unordered_map<std::string, size_t> places;
    json.remove_prefix(1);
    for (;;)
    {
        const Token token = NextToken();
        if (token == Token::None)
            return {};
        if (token == Token::CurlyClose)
            return JSONCustomConverter::Deserialize(members);
        if (token == Token::Comma)
            continue;

        const JsonValue key = ReadValue(hasTextKeys ? &ValueTypeOf<std::string>() : &ValueTypeOf<int32_t>(), token);
        if (key.IsNull() || !TakeColon())
            return {};
        std::string name = ToKey(key, hasTextKeys);
        JsonValue value = ReadValue(type ? type->Item() : nullptr);
        const auto [place, isNew] = places.try_emplace(name, members.size());
        if (isNew)
            members.push_back({std::move(name), std::move(value)});
        else
            members[place->second].value = std::move(value); // the last value of a repeated key counts
    }
}

JsonValue JSONParser::ReadList(const ValueType* item)
{
    JsonValue::List items;
    json.remove_prefix(1);
    for (;;)
        switch (const Token token = NextToken())
        {
        case Token::None:
        case Token::Colon: // stays in the text, so without this case the loop would never end
            return {};
        case Token::SquareClose: return items;
        case Token::Comma: break;
        default: items.push_back(ReadValue(item, token));
        }
}

template <class T>
static T ToNumber(std::string_view word)
{
    T number{};
    const auto [end, failure] = std::from_chars(word.begin(), word.end(), number);
    return failure == std::errc() && end == word.end() && std::isfinite(static_cast<double>(number)) ? number : T{};
}

JsonValue JSONParser::ReadNumber(const ValueType* type)
{
    const std::string_view word = TakeWord();
    const bool isFraction = word.find('.') != word.npos;
    switch (type ? type->kind : ValueKind::Shared)
    {
    case ValueKind::Int:
    case ValueKind::Enum: return ToNumber<int32_t>(word);
    case ValueKind::Int64: return ToNumber<int64_t>(word);
    case ValueKind::Float: return ToNumber<float>(word);
    case ValueKind::Double: return ToNumber<double>(word);
    default: return isFraction ? JsonValue(ToNumber<float>(word)) : JsonValue(ToNumber<int32_t>(word));
    }
}

// Reads an enum value: a name, a number, or several of them with commas between, which are combined as bits.
static int32_t ReadEnum(const EnumInfo& names, std::string_view text)
{
    int32_t sum = 0;
    for (bool isLast = false; !isLast;)
    {
        const size_t comma = text.find(',');
        std::string_view name = text.substr(0, comma);
        name.remove_prefix(std::min(name.find_first_not_of(' '), name.size()));
        name = name.substr(0, name.find_last_not_of(' ') + 1);

        int32_t number = 0;
        if (const auto value = names.ValueOf(name))
            number = *value;
        else if (const auto [end, failure] = std::from_chars(name.begin(), name.end(), number);
                 failure != std::errc() || end != name.end())
            throw JsonError(std::string(names.name) + " has no value " + std::string(name));
        sum |= number;
        isLast = comma == text.npos;
        text.remove_prefix(isLast ? text.size() : comma + 1);
    }
    return sum;
}

// ---- Texts ----

std::string JSONParser::ReadText()
{
    std::string text;
    json.remove_prefix(std::min<size_t>(1, json.size())); // skips the opening quote
    while (!json.empty())
    {
        if (static_cast<uint8_t>(json.front()) >= 0x80)
        {
            AppendUtf8(text, NextCharacter(json));
            continue;
        }
        const char letter = json.front();
        json.remove_prefix(1);
        if (letter == '"')
            break;
        if (letter != '\\')
        {
            text += letter;
            continue;
        }
        if (json.empty())
            break;
        constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
        const char code = json.front();
        json.remove_prefix(1);
        if (code == 'u')
            AppendUtf8(text, ReadEscapedCharacter());
        else if (const size_t index = letters.find(code); index != letters.npos)
            text += meanings[index];
    }
    return text;
}

char32_t JSONParser::ReadUnit()
{
    const std::string_view digits = json.substr(0, 4);
    uint32_t unit = 0;
    const auto [end, failure] = std::from_chars(digits.begin(), digits.end(), unit, 16);
    if (failure != std::errc() || digits.size() < 4 || end != digits.end())
        throw JsonError("\\u needs four digits");
    json.remove_prefix(4);
    return unit;
}

// A character beyond 16 bits is written as two units. A single half of such a pair is replaced by U+FFFD.
char32_t JSONParser::ReadEscapedCharacter()
{
    constexpr char32_t replacement = 0xfffd;
    const auto isHigh = [](char32_t unit) { return unit >= 0xd800 && unit < 0xdc00; };
    const auto isLow = [](char32_t unit) { return unit >= 0xdc00 && unit < 0xe000; };

    const char32_t first = ReadUnit();
    if (!isHigh(first))
        return isLow(first) ? replacement : first;
    if (!json.starts_with("\\u"))
        return replacement;
    const std::string_view afterFirst = json;
    json.remove_prefix(2);
    const char32_t second = ReadUnit();
    if (isLow(second))
        return 0x10000 + ((first - 0xd800) << 10) + (second - 0xdc00);
    json = afterFirst;
    return replacement;
}
