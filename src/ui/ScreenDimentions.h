#pragma once

#include <cstdint>

// The size that the interface is laid out for: the same height on every screen, upright ones apart.
class ScreenDimentions
{
public:
    static int32_t Width();
    static int32_t Height();
    static bool IsInLandscape();
};
