#pragma once

#include <string_view>

// Must be changed for each release, so that players are shown its new locations.
constexpr std::string_view appVersion = "1.0";
