#pragma once

#include "engine/Reflect.h"

// The device languages for which the game has texts. The numbers are stored.
ENUM(SystemLanguage, Chinese = 6, English = 10, Russian = 30, ChineseSimplified = 40, ChineseTraditional = 41,
     Unknown = 42)

SystemLanguage DeviceLanguage();
SystemLanguage LanguageFromCode(std::string_view code); // "ru" or "zh_TW.UTF-8"
