#include "core/SystemLanguage.h"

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

SystemLanguage LanguageFromCode(std::string_view code)
{
    if (code.starts_with("en"))
        return SystemLanguage::English;
    if (code.starts_with("ru"))
        return SystemLanguage::Russian;
    if (code.starts_with("zh_TW") || code.starts_with("zh_HK"))
        return SystemLanguage::ChineseTraditional;
    return code.starts_with("zh") ? SystemLanguage::ChineseSimplified : SystemLanguage::Unknown;
}
