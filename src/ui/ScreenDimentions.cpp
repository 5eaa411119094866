#include "ui/ScreenDimentions.h"

#include "engine/Screen.h"

constexpr int32_t landscapeHeight = 736, portraitHeight = 1308, widestPortrait = 770;

static bool IsLandscape() { return Screen::Width() > Screen::Height(); }
static int32_t PortraitWidth() { return portraitHeight * Screen::Width() / Screen::Height(); }

int32_t ScreenDimentions::Width()
{
    if (IsLandscape())
        return landscapeHeight * Screen::Width() / Screen::Height();
    return PortraitWidth() > widestPortrait ? widestPortrait : PortraitWidth();
}

int32_t ScreenDimentions::Height()
{
    if (IsLandscape())
        return landscapeHeight;
    return PortraitWidth() > widestPortrait ? widestPortrait * Screen::Height() / Screen::Width() : portraitHeight;
}
