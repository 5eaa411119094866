/*
 * Keeps the size and dpi of the drawn area and reports changes of size.
 */
#include "engine/Screen.h"

static int32_t screenWidth = 1308, screenHeight = 736;
static float screenDpi = 0;

int32_t Screen::Width() { return screenWidth; }
int32_t Screen::Height() { return screenHeight; }
float Screen::Dpi() { return screenDpi; }
void Screen::SetDpi(float dpi) { screenDpi = dpi; }

void Screen::Resize(int32_t width, int32_t height)
{
    const bool isNew = width != screenWidth || height != screenHeight;
    if (!isNew || width <= 0 || height <= 0) // a minimised window has no size
        return;
    // Both are stored before the event, so listeners that ask for them get the new size.
    screenWidth = width;
    screenHeight = height;
    OnResized();
}
