#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// How the store platform writes things into its messages.
namespace PlatformTexts
{
std::optional<int32_t> Number(std::string_view text); // none unless the whole text is one
std::string Unescaped(std::string_view address);      // "%2F" becomes "/"; what is no escape stays
} // namespace PlatformTexts
