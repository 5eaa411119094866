#pragma once

#include <string>

// As the log has it.
inline std::string BoolText(bool value) { return value ? "True" : "False"; }
