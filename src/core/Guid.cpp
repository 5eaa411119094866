#include "core/Guid.h"

#include <charconv>
#include <random>

Guid Guid::New()
{
    std::random_device chance; // not Random::Game, which repeats its numbers after the same seed
    Guid guid;
    for (uint8_t& byte : guid.bytes)
        byte = static_cast<uint8_t>(chance());
    guid.bytes[6] = (guid.bytes[6] & 0x0f) | 0x40; // marks it as a random identifier (version 4)
    guid.bytes[8] = (guid.bytes[8] & 0x3f) | 0x80;
    return guid;
}

static bool IsAfterDash(size_t byte) { return byte == 4 || byte == 6 || byte == 8 || byte == 10; }

std::string Guid::ToString() const
{
    constexpr std::string_view digits = "0123456789abcdef";
    std::string text;
    for (size_t i = 0; i < bytes.size(); i++)
    {
        if (IsAfterDash(i))
            text += '-';
        (text += digits[bytes[i] >> 4]) += digits[bytes[i] & 15];
    }
    return text;
}

std::optional<Guid> Guid::Parse(std::string_view text)
{
    const bool hasDashes = text.size() == 36;
    if (!hasDashes && text.size() != 32)
        return {};
    Guid guid;
    for (size_t i = 0; i < guid.bytes.size(); i++)
    {
        if (hasDashes && IsAfterDash(i))
        {
            if (text.front() != '-')
                return {};
            text.remove_prefix(1);
        }
        const auto [end, failure] = std::from_chars(text.data(), text.data() + 2, guid.bytes[i], 16);
        if (failure != std::errc() || end != text.data() + 2)
            return {};
        text.remove_prefix(2);
    }
    return guid;
}

bool GuidField::Set(void* field, const JsonValue& value) const
{
    const auto* text = value.As<std::string>();
    if (!text)
        return false;
    const auto guid = Guid::Parse(*text);
    if (!guid)
        throw JsonError(*text + " is no identifier");
    *static_cast<Guid*>(field) = *guid;
    return true;
}
