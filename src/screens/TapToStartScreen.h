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

    static SceneObject* MakeTemplate();

    void OnEnable() override;

    void LoaderButton_OnClick();
    void BackButtonPressed(); // while it is there, the key does nothing else

private:
    static inline uint32_t tappedScene = 0; // its number

    Ref<GUIButton> loaderButton;

    REFLECT(TapToStartScreen, loaderButton)
};
