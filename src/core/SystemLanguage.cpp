#include "core/SystemLanguage.h"

#include <algorithm>
#include <cstdlib>

// The system's language setting: the first of these variables that isn't empty.
static std::string_view LocaleName()
{
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* name = std::getenv(variable); name && *name)
            return name;
    return {};
}

SystemLanguage DeviceLanguage() { return LanguageFromCode(LocaleName()); }

// A code's index is its number in SystemLanguage, which names only the languages with texts.
static constexpr std::string_view codes[] = {"af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl",
                                             "en", "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is",
                                             "id", "it", "ja", "ko", "lv", "lt", "nb", "pl", "pt", "ro",
                                             "ru", "sr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi"};

SystemLanguage LanguageFromCode(std::string_view code)
{
    if (code.starts_with("zh_TW") || code.starts_with("zh_HK"))
        return SystemLanguage::ChineseTraditional;
    if (code.starts_with("zh"))
        return SystemLanguage::ChineseSimplified;
    const auto known = std::find(std::begin(codes), std::end(codes), code.substr(0, code.find_first_of("_.@")));
    return known == std::end(codes) ? SystemLanguage::Unknown : static_cast<SystemLanguage>(known - std::begin(codes));
}
