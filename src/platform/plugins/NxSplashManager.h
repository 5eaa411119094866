#pragma once

#include "engine/Maths.h"

#include <memory>
#include <string>

class FlatSpriteFromTexture;
class Texture;

// The picture that some devices show first, made for screens of many sizes.
class NxSplashManager
{
public:
    struct SplashData
    {
        std::shared_ptr<Texture> texture;
        bool needRotate = false;
        float pixelsPerMeter = 1; // with which it fills the screen
        Vector2 newResolution;    // of the picture then, in device pixels
    };

    static std::string SplashName(bool useLandscapeOrientation); // its file, by the screen's size
    static SplashData GetSplashData(bool useLandscapeOrientation);
    static void UnloadTexture(FlatSpriteFromTexture* sprite);
};
