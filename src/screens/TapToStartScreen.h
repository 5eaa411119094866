#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

class GUIButton;

// The loader, a loading screen created when the game's scene begins. It doesn't wait for a tap: it disappears at once
// and raises OnLoaderRemoved.
class TapToStartScreen : public Component
{
public:
    static inline Event<> OnLoaderRemoved;
    static bool Tapped(); // whether the loader of the current scene has gone

    static SceneObject* MakeTemplate() { return Make<TapToStartScreen>(); }

    void OnEnable() override;

    void LoaderButton_OnClick();
    void BackButtonPressed(); // only logs: the back key does nothing while the loader is there

    // Unused: LoaderPicture draws the loader's picture.
    static std::string GetLoaderPathForWidth(int32_t width, int32_t height, bool isRotateNeeded);

protected:
    template <class Screen>
    static SceneObject* Make();

private:
    static inline uint32_t tappedScene = 0; // number of the scene whose loader has gone

    Ref<GUIButton> loaderButton;

    REFLECT(TapToStartScreen, loaderButton)
};

// Unused: the loader for a scene that shows only a fatality.
class TapToStartScreenFatalityScene : public TapToStartScreen
{
public:
    static SceneObject* MakeTemplate() { return Make<TapToStartScreenFatalityScene>(); }

    void OnFrame() override;

private:
    REFLECT(TapToStartScreenFatalityScene)
};
