#pragma once

#include "engine/Maths.h"

#include <memory>
#include <string>

class FlatSpriteFromTexture;
class Texture;

// Loads a picture that fills the screen while the game starts. Not used at present.
class NxSplashManager
{
public:
    struct SplashData
    {
        std::shared_ptr<Texture> texture;
        bool needRotate = false;
        float pixelsPerMeter = 1; // makes the picture fill the screen
        Vector2 newResolution;    // the picture's size on the screen, in device pixels
    };

    static std::string SplashName(bool useLandscapeOrientation); // the file for this screen's size
    static SplashData GetSplashData(bool useLandscapeOrientation);
    static void UnloadTexture(FlatSpriteFromTexture* sprite);
};
