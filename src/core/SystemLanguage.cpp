#include "core/SystemLanguage.h"

#include <algorithm>
#include <cstdlib>

// From the variables that programs heed in this order.
static std::string_view LocaleName()
{
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* name = std::getenv(variable); name && *name)
            return name;
    return {};
}

SystemLanguage DeviceLanguage() { return LanguageFromCode(LocaleName()); }

// Languages by their stored numbers. Most have no texts yet, but who plays in them is to get those once they come.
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
