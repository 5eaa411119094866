#pragma once

#include <string_view>

// Changes with each release: what is shown or asked once for each version compares with it.
constexpr std::string_view appVersion = "1.0";
