/*
 * Lowers a text byte by byte, as unsigned char because std::tolower isn't defined for negative
 * characters.
 */
#include "core/LowerCase.h"

#include <algorithm>
#include <cctype>

std::string LowerCase(std::string text)
{
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}
