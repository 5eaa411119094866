#pragma once

#include <string>

// What the player swiped since the last question, on devices that tell.
class NxSwipeHandlerManager
{
public:
    static void Update() {}
    static std::string PopHistory() { return ""; }
};
