/*
 * Passes texts, links and pictures to the platform's sharing page, together with the events that
 * report the outcome. The form without a picture sends its text as UTF-16 bytes.
 */
#include "platform/plugins/NxSharingManager.h"

#include "engine/Text.h"

// Converts UTF-8 to UTF-16, big-endian.
static std::string Utf16(std::string_view text)
{
    std::string bytes;
    // The high byte goes first, and the cast of the low one drops the upper bits.
    const auto add = [&bytes](char32_t unit) { bytes += {static_cast<char>(unit >> 8), static_cast<char>(unit)}; };
    while (!text.empty())
    {
        const char32_t character = NextCharacter(text);
        if (character < 0x10000)
            add(character);
        else
        {
            // Characters above 0xffff take two units. For 0x1f600, the first is 0xd800 + 0x3d =
            // 0xd83d and the second 0xdc00 + 0x200 = 0xde00.
            add(0xd800 + ((character - 0x10000) >> 10));
            add(0xdc00 + (character & 0x3ff));
        }
    }
    return bytes;
}

void NxSharingManager::ShareAll(const std::string& text, const std::string& link)
{
    CallStatic("NxSharingManagerShare", OnShareComplete, OnSeriveOpened, OnShareDismiss, Utf16(text), link);
}

void NxSharingManager::ShareAll(const std::string& text, const std::string& link, const std::string& image)
{
    CallStatic("NxSharingManagerShare", OnShareComplete, OnSeriveOpened, OnShareDismiss, text, link, image);
}

bool NxSharingManager::OpenService(const std::string& scheme)
{
    if (AvaliableService(scheme))
        OpenInstagramLink(scheme);
    return false;
}
