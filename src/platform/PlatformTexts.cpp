#include "platform/PlatformTexts.h"

#include <charconv>

template <class... Base>
static std::optional<int32_t> WholeNumber(std::string_view text, Base... base)
{
    int32_t number = 0;
    const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number, base...);
    return failure == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

std::optional<int32_t> PlatformTexts::Number(std::string_view text) { return WholeNumber(text); }

std::string PlatformTexts::Unescaped(std::string_view address)
{
    std::string plain;
    for (size_t i = 0; i < address.size(); i++)
    {
        const bool isEscape = address[i] == '%' && i + 2 < address.size() && address[i + 1] != '-';
        if (const auto code = isEscape ? WholeNumber(address.substr(i + 1, 2), 16) : std::nullopt)
        {
            plain += static_cast<char>(*code);
            i += 2;
        }
        else
            plain += address[i];
    }
    return plain;
}
