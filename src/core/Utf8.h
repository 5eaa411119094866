#pragma once

#include <string>

// Invalid characters are written as U+FFFD.
void AppendUtf8(std::string& text, char32_t character);
