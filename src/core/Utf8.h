#pragma once

#include <string>

// What is no character is written as U+FFFD.
void AppendUtf8(std::string& text, char32_t character);
