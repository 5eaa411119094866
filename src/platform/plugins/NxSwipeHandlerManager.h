#pragma once

#include <string>

// The player's swipes. No device reports any, so PopHistory() always returns an empty text.
class NxSwipeHandlerManager
{
public:
    static void Update() {}
    static std::string PopHistory() { return ""; }
};
