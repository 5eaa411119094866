/*
 * Derives the interface's size from the window's proportions by fixing one side and computing the
 * other, with fractions cut off. A square window counts as upright.
 */
#include "ui/ScreenDimentions.h"

#include "engine/Screen.h"

constexpr int32_t landscapeHeight = 736, portraitHeight = 1308, widestPortrait = 770;

// Returns the length of a view's other side, so that the view has the screen's proportions.
static int32_t OtherSide(int32_t side, int32_t pixels, int32_t otherPixels)
{
    return static_cast<int32_t>(static_cast<float>(side * otherPixels) / static_cast<float>(pixels));
}

bool ScreenDimentions::IsInLandscape() { return Screen::Width() > Screen::Height(); }

static int32_t PortraitWidth() { return OtherSide(portraitHeight, Screen::Height(), Screen::Width()); }

int32_t ScreenDimentions::Width()
{
    if (IsInLandscape())
        return landscapeHeight * Screen::Width() / Screen::Height();
    return PortraitWidth() > widestPortrait ? widestPortrait : PortraitWidth();
}

int32_t ScreenDimentions::Height()
{
    if (IsInLandscape())
        return landscapeHeight;
    // A 768 x 1024 window would need a width of 981, so the width stops at 770 and the height
    // shrinks to 1026.
    return PortraitWidth() > widestPortrait ? OtherSide(widestPortrait, Screen::Width(), Screen::Height())
                                            : portraitHeight;
}
