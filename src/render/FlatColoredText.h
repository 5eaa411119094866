#pragma once

#include "engine/Text.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

// A text with parts in different colours.
//
// Colours are set by tags, such as <color=rgb(255;0;0)>red</color> (also hex(FF;00;00), flt(1;0;0)), or by codes:
//     ^cF00F or ^CFF0000FF  one colour: red, green, blue and opacity
//     ^g or ^G              two such colours: for the top and the bottom of the letters
//     ^0 to ^9              a gradient of text_gradients.json, multiplied with the colours
//     ^^                    the character ^ itself
class FlatColoredText
{
public:
    static constexpr Color ErrorColor{1, 0, 1, 1}; // shown for an invalid colour code

    FlatColoredText() = default;
    static FlatColoredText Parse(const std::string& source, const Color& colorOutsideTags);
    static FlatColoredText Plain(const std::string& source); // tags and codes are kept as text

    size_t Length() const { return text.size(); }
    char32_t& operator[](size_t index) { return text[index]; }
    char32_t operator[](size_t index) const { return text[index]; }
    void Insert(size_t index, std::u32string_view inserted);
    void Remove(size_t index, size_t count); // also the colour changes that begin there
    void Append(std::u32string_view appended) { text += appended; }
    void Replace(char32_t from, char32_t to);
    size_t IndexOf(char32_t character, size_t start) const { return text.find(character, start); }

    void ApplyShortNumber(); // 12345 becomes 12.3k
    std::string ToString() const;
    // The colours of the text, multiplied with `top` at the letters' upper edge and `bottom` at the lower. `gradient`
    // is the row of text_gradients.json used until the text selects another. An empty result means white.
    std::vector<Text::Tint> Tints(const Color& top, const Color& bottom, int32_t gradient) const;

private:
    struct SetColorCommand
    {
        Color top, bottom;
    };
    struct Style
    {
        std::optional<SetColorCommand> color;
        std::optional<int32_t> gradient;
    };
    void RemoveColorCommands(std::u32string_view source);

    std::u32string text;
    std::map<size_t, Style> commands; // by the index of the first letter that they apply to
};
