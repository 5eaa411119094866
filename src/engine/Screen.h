#pragma once

#include "engine/Event.h"

// The area that the game is drawn in. It has a size even without a window.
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
