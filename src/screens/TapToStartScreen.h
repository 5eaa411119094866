#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

class GUIButton;

// The start loader. The screen manager puts it over everything one frame after the game's scene begins; it asks for no
// tap, but goes at once and tells everybody that the player is in.
class TapToStartScreen : public Component
{
public:
    static inline Event<> OnLoaderRemoved;
    static bool Tapped(); // since the game began

    static SceneObject* MakeTemplate() { return Make<TapToStartScreen>(); }

    void OnEnable() override;

    void LoaderButton_OnClick();
    void BackButtonPressed(); // while it is there, the key does nothing else

    // The picture's name in a bundle, the same for every size. Nothing asks for it: LoaderPicture draws the baked one.
    static std::string GetLoaderPathForWidth(int32_t width, int32_t height, bool isRotateNeeded);

protected:
    template <class Screen>
    static SceneObject* Make();

private:
    static inline uint32_t tappedScene = 0; // its number

    Ref<GUIButton> loaderButton;

    REFLECT(TapToStartScreen, loaderButton)
};

// Where a finishing scene is shown alone. It goes with the next frame at the latest.
class TapToStartScreenFatalityScene : public TapToStartScreen
{
public:
    static SceneObject* MakeTemplate() { return Make<TapToStartScreenFatalityScene>(); }

    void OnFrame() override;

private:
    REFLECT(TapToStartScreenFatalityScene)
};
