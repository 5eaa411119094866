#pragma once

#include <string>

// Shows a page of the web within the game.
class NxApplicationWebViewController
{
public:
    static void ShowUrlInApplication(const std::string& /*url*/, const std::string& /*title*/) {}
};
