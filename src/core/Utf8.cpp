#include "core/Utf8.h"

void AppendUtf8(std::string& text, char32_t character)
{
    if (character > 0x10ffff || (character >= 0xd800 && character < 0xe000))
        character = 0xfffd;
    const int32_t followerCount = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    constexpr char32_t leads[] = {0, 0xc0, 0xe0, 0xf0};
    text += static_cast<char>(leads[followerCount] | character >> (6 * followerCount));
    for (int32_t left = followerCount - 1; left >= 0; left--)
        text += static_cast<char>(0x80 | (character >> (6 * left) & 0x3f));
}
