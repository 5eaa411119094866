#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Reads the values in the store platform's messages.
namespace PlatformTexts
{
std::optional<int32_t> Number(std::string_view text); // none if the text isn't a whole number
std::string Unescaped(std::string_view address);      // decodes URL escapes such as "%2F"
} // namespace PlatformTexts
