/*
 * Chooses the splash picture for the screen and works out the scale at which it covers the screen.
 * SplashSize() picks one of six sizes, SplashName() turns it into a file name, and LoadSplash()
 * falls back to a general picture if that file can't be loaded. GetSplashData() then derives the
 * scale from the picture that was actually loaded.
 */
#include "platform/plugins/NxSplashManager.h"

#include "engine/Screen.h"
#include "render/FlatSpriteFromTexture.h"
#include "render/TextureHelper.h"
#include "render/TextureManager.h"

#include <algorithm>

struct Size
{
    int32_t width, height;
};

static Size SplashSize()
{
    const auto [smaller, larger] = std::minmax({Screen::Width(), Screen::Height()});
    // The first size that holds the screen wins, so the order matters. A screen of 1280x720 skips
    // three sizes and gets 1334x750.
    for (const Size size : {Size{960, 640}, {1024, 768}, {1136, 640}, {1334, 750}})
        if (larger <= size.width && smaller <= size.height)
            return size;
    // Compares the aspect ratio with 3:2 in whole numbers. For 1920x1080, 3840 > 3240 selects
    // 2208x1242.
    const bool isWide = 2 * Screen::Width() > 3 * Screen::Height(); // always false in portrait orientation
    return isWide ? Size{2208, 1242} : Size{2048, 1536};
}

std::string NxSplashManager::SplashName(bool useLandscapeOrientation)
{
    const auto [width, height] = SplashSize();
    // Portrait swaps the numbers: 1334x750 becomes loader_750x1334.png.
    return "loader_" + std::to_string(useLandscapeOrientation ? width : height) + "x" +
           std::to_string(useLandscapeOrientation ? height : width) + ".png";
}

// Loads the picture for this screen size or, if there is none, a general one.
static std::shared_ptr<Texture> LoadSplash(bool isLandscape)
{
    if (auto drawn =
            TextureHelper::LoadImageToTexture("Textures/Loader/" + NxSplashManager::SplashName(isLandscape), false))
        return drawn;
    return TextureManager::LoadTexture(isLandscape ? "loader.picture" : "loader-tall.picture", false);
}

NxSplashManager::SplashData NxSplashManager::GetSplashData(bool useLandscapeOrientation)
{
    SplashData splash;
    splash.texture = LoadSplash(useLandscapeOrientation);
    const auto width = static_cast<float>(splash.texture->Width()),
               height = static_cast<float>(splash.texture->Height());
    const auto screenHeight = static_cast<float>(Screen::Height());
    splash.pixelsPerMeter = width / static_cast<float>(Screen::Width());
    // Fitting the width can leave a gap in height, and then the height decides. A 1334x750 picture
    // on 1280x720 would be about 719.6 high, so the scale becomes 750 / 720 and the result about
    // 1280.6x720.
    if (height / splash.pixelsPerMeter < screenHeight)
        splash.pixelsPerMeter = height / screenHeight;
    splash.newResolution = Vector2{width, height} / splash.pixelsPerMeter;
    return splash;
}

void NxSplashManager::UnloadTexture(FlatSpriteFromTexture* sprite)
{
    // The sprite lets go of its texture before the unloading, so it isn't left pointing to it.
    if (sprite)
        TextureManager::UnloadTexture(std::exchange(sprite->texture, nullptr));
}
