#pragma once

#include "engine/Text.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

// A text whose letters change colour on the way. Colours stay with their letters when the text is edited.
//
// It is written with tags, <color=rgb(255;0;0)>red</color>, also hex(FF;00;00) and flt(1;0;0), or with codes: ^cF00F
// and ^CFF0000FF for one colour, ^g and ^G for a top and a bottom one, ^0 to ^9 for a gradient of text_gradients.json
// over them, ^^ for the sign itself.
class FlatColoredText
{
public:
    static constexpr Color ErrorColor{1, 0, 1, 1}; // of a broken code

    FlatColoredText() = default;
    static FlatColoredText Parse(const std::string& source, const Color& colorOutsideTags);
    static FlatColoredText Plain(const std::string& source); // as it stands

    size_t Length() const { return text.size(); }
    char32_t& operator[](size_t index) { return text[index]; }
    char32_t operator[](size_t index) const { return text[index]; }
    void Insert(size_t index, std::u32string_view inserted);
    void Remove(size_t index, size_t count); // their colours too
    void Append(std::u32string_view appended) { text += appended; }
    void Replace(char32_t from, char32_t to);
    size_t IndexOf(char32_t character, size_t start) const { return text.find(character, start); }

    void ApplyShortNumber(); // 12345 becomes 12.3k
    std::string ToString() const;
    // On top of a colour at the letters' heads and one at their feet. Empty if there is nothing to add to white.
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
    std::map<size_t, Style> commands; // by the first letter that they change
};
