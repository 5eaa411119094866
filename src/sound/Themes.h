#pragma once

#include <string_view>

// Music whose pieces play side by side, so that none begins anew when it is heard again.
class Themes
{
public:
    static void Switch(std::string_view heard, std::string_view silent);
    static void SetVolume(std::string_view key, float volume); // 0 to 1; begins it if it doesn't play yet
};
