#include "render/FlatColoredText.h"

#include "core/NumberTexts.h"
#include "core/Utf8.h"
#include "engine/Table.h"

#include <charconv>
#include <cstdio>
#include <optional>

static std::u32string Decoded(std::string_view source)
{
    std::u32string text;
    while (!source.empty())
        text += NextCharacter(source);
    return text;
}

// ---- Tags ----

static std::string StyleCode(int32_t r, int32_t g, int32_t b)
{
    std::array<char, 40> code{};
    std::snprintf(code.data(), code.size(), "^C%02X%02X%02XFF", r & 255, g & 255, b & 255);
    return code.data();
}

static std::string StyleCode(const Color& color)
{
    return StyleCode(static_cast<int32_t>(color.r * 255), static_cast<int32_t>(color.g * 255),
                     static_cast<int32_t>(color.b * 255));
}

static float ToNumber(std::string_view digits)
{
    float number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return number;
}

// The colour code for a tag's value such as "rgb(255;0;0)". Empty for an unknown kind of value.
static std::string StyleCodeOfTag(std::string_view tag)
{
    const size_t open = tag.find('('), first = tag.find(';', open), second = tag.find(';', first + 1),
                 close = tag.find(')', second);
    if (open == tag.npos || first == tag.npos || second == tag.npos || close == tag.npos)
        return {};
    const std::string_view kind = tag.substr(0, open), a = tag.substr(open + 1, first - open - 1),
                           b = tag.substr(first + 1, second - first - 1),
                           c = tag.substr(second + 1, close - second - 1);
    if (kind == "hex")
        return "^C" + std::string(a) + std::string(b) + std::string(c) + "FF";
    const float scale = kind == "flt" ? 255 : 1;
    const auto part = [scale](std::string_view digits) {
        return static_cast<int32_t>(std::clamp(ToNumber(digits) * scale, 0.0f, 255.0f));
    };
    return kind == "rgb" || kind == "flt" ? StyleCode(part(a), part(b), part(c)) : "";
}

static std::string WithCodesForTags(std::string_view source, const Color& colorOutsideTags)
{
    if (source.find_first_of("<>") == source.npos)
        return std::string(source);
    const std::string outside = StyleCode(colorOutsideTags);
    std::string result = outside;
    for (bool isLast = false; !isLast;)
    {
        const size_t end = source.find_first_of("<>");
        const std::string_view piece = source.substr(0, end);
        if (piece.starts_with("color="))
            result += StyleCodeOfTag(piece.substr(6));
        else
            result += piece == "/color" ? outside : std::string(piece);
        isLast = end == source.npos;
        source.remove_prefix(isLast ? source.size() : end + 1);
    }
    return result;
}

// ---- Codes ----

static std::optional<uint32_t> HexDigit(char32_t digit)
{
    if (digit >= '0' && digit <= '9')
        return digit - '0';
    const char32_t lower = digit | 0x20;
    return lower >= 'a' && lower <= 'f' ? std::optional(static_cast<uint32_t>(lower - 'a' + 10)) : std::nullopt;
}

// Removes a colour, with one or two hexadecimal digits for each channel, from the front of the source and returns it.
// None if a digit is invalid or missing.
static std::optional<Color> TakeColor(std::u32string_view& source, size_t digitsPerChannel)
{
    std::array<float, 4> channels{};
    const std::u32string_view digits = source.substr(0, 4 * digitsPerChannel);
    source.remove_prefix(digits.size());
    if (digits.size() < 4 * digitsPerChannel)
        return {};
    for (size_t i = 0; i < 4; i++)
    {
        const auto high = HexDigit(digits[i * digitsPerChannel]),
                   low = HexDigit(digits[(i + 1) * digitsPerChannel - 1]);
        if (!high || !low)
            return {};
        channels[i] = static_cast<float>(*high * 16 + *low) / 255; // a single digit F means FF
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

void FlatColoredText::RemoveColorCommands(std::u32string_view source)
{
    while (!source.empty())
    {
        const char32_t character = source.front();
        source.remove_prefix(1);
        if (character != '^')
        {
            text += character;
            continue;
        }
        if (source.empty())
            return;
        const char32_t code = source.front();
        source.remove_prefix(1);
        if (code != 'c' && code != 'C' && code != 'g' && code != 'G')
        {
            if (code >= '0' && code <= '9')
                commands[text.size()].gradient = static_cast<int32_t>(code - '0');
            else
                text += code;
            continue;
        }
        const size_t digits = code == 'c' || code == 'g' ? 1 : 2;
        const std::optional<Color> top = TakeColor(source, digits);
        const std::optional<Color> bottom = code == 'g' || code == 'G' ? TakeColor(source, digits) : top;
        commands[text.size()].color =
            top && bottom ? SetColorCommand{*top, *bottom} : SetColorCommand{ErrorColor, ErrorColor};
    }
}

FlatColoredText FlatColoredText::Parse(const std::string& source, const Color& colorOutsideTags)
{
    FlatColoredText parsed;
    parsed.RemoveColorCommands(Decoded(WithCodesForTags(source, colorOutsideTags)));
    return parsed;
}

FlatColoredText FlatColoredText::Plain(const std::string& source)
{
    FlatColoredText plain;
    plain.text = Decoded(source);
    return plain;
}

// ---- Editing ----

void FlatColoredText::Insert(size_t index, std::u32string_view inserted)
{
    text.insert(index, inserted);
    std::map<size_t, Style> moved;
    for (const auto& [at, command] : commands)
        moved[at >= index ? at + inserted.size() : at] = command;
    commands = std::move(moved);
}

void FlatColoredText::Remove(size_t index, size_t count)
{
    text.erase(index, count);
    std::map<size_t, Style> moved;
    for (const auto& [at, command] : commands)
        if (at < index || at >= index + count)
            moved[at >= index ? at - count : at] = command;
    commands = std::move(moved);
}

void FlatColoredText::Replace(char32_t from, char32_t to) { std::replace(text.begin(), text.end(), from, to); }

static bool IsDigit(char32_t character) { return character >= '0' && character <= '9'; }

void FlatColoredText::ApplyShortNumber()
{
    for (size_t start = 0; start < text.size(); start++)
    {
        size_t end = start;
        while (end < text.size() && IsDigit(text[end]))
            end++;
        if (end - start > 3)
        {
            const std::u32string digits = text.substr(start, end - start);
            const std::u32string shorter =
                Decoded(StringExtension::GetShortNumberForm(std::string(digits.begin(), digits.end())));
            // The first digit stays, and with it the number's colour.
            Remove(start + 1, digits.size() - 1);
            Insert(start + 1, std::u32string_view(shorter).substr(1));
            end = start + shorter.size();
        }
        start = end;
    }
}

std::string FlatColoredText::ToString() const
{
    std::string bytes;
    for (const char32_t character : text)
        AppendUtf8(bytes, character);
    return bytes;
}

// ---- Colours ----

struct TextGradient
{
    Color top, bottom;
    REFLECT(TextGradient, top, bottom)
};

// The gradient in this row of the table, or the last one if the number is too large.
static const TextGradient& GradientOf(int32_t number)
{
    static const TextGradient plain;
    const std::vector<TextGradient>& gradients = Table<TextGradient>::Get("text_gradients.json");
    if (gradients.empty())
        return plain;
    return gradients[static_cast<size_t>(std::clamp(number, 0, static_cast<int32_t>(gradients.size()) - 1))];
}

std::vector<Text::Tint> FlatColoredText::Tints(const Color& top, const Color& bottom, int32_t gradient) const
{
    SetColorCommand present{Color::White(), Color::White()};
    std::vector<Text::Tint> tints;
    const auto add = [&](size_t begin) {
        tints.push_back({begin, top * present.top * GradientOf(gradient).top,
                         bottom * present.bottom * GradientOf(gradient).bottom});
    };
    if (top != Color::White() || bottom != Color::White() || gradient != 0)
        add(0);
    for (const auto& [begin, style] : commands)
    {
        present = style.color.value_or(present);
        gradient = style.gradient.value_or(gradient);
        add(begin);
    }
    return tints;
}
