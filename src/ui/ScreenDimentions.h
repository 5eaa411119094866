#pragma once

#include <cstdint>

// The size for which the interface is laid out. Its height is the same on every wide screen.
class ScreenDimentions
{
public:
    static int32_t Width();
    static int32_t Height();
    static bool IsInLandscape();
};
