#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Routine.h"

class FlatSpriteFromTexture;
class Texture;

// Unused: a picture over the whole view, which fades after two seconds and is destroyed.
class SplashLoader : public Component
{
public:
    static inline Event<> OnSplashRemoved;

    static std::string GetSplashPathForWidth(int32_t width); // width of the screen, in pixels

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    float fadeTime = 0.5f; // template value, seconds

private:
    Routine FadeAndRemove();

    Ref<FlatSpriteFromTexture> splashSprite;
    std::shared_ptr<Texture> loadedTexture;

    REFLECT(SplashLoader, fadeTime)
};
