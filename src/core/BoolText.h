#pragma once

#include <string>

// A bool as it is written to the log.
inline std::string BoolText(bool value) { return value ? "True" : "False"; }
