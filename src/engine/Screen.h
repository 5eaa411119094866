#pragma once

#include "engine/Event.h"

// What the game is shown on. Without a window it has a size all the same.
class Screen
{
public:
    static int32_t Width(); // device pixels
    static int32_t Height();
    static float Dpi(); // 0 if unknown
    static void SetDpi(float dpi);
    static void Resize(int32_t width, int32_t height);
    static inline Event<> OnResized;
};
