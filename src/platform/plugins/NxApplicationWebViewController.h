#pragma once

#include <string>

// For web pages within the game. At present it does nothing.
class NxApplicationWebViewController
{
public:
    static void ShowUrlInApplication(const std::string& /*url*/, const std::string& /*title*/) {}
};
