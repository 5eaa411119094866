#pragma once

#include <string_view>

// Pictures are baked for one platform, twice as large as they are shown.
class FlatSystem
{
public:
    static constexpr std::string_view platform1X = "1x", platform2X = "2x", platform4X = "4x";

    static constexpr std::string_view CurrentPlatform() { return platform2X; }
    static constexpr bool IsRetina() { return CurrentPlatform() == platform4X; }
};
