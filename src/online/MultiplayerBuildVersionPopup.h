#pragma once

#include "ui/GUIPopup.h"

class GUIButton;

// Tells the player that online duels need a newer version of the game.
class MultiplayerBuildVersionPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;

private:
    void Update();

    Ref<GUIButton> updateButton;

    REFLECT(MultiplayerBuildVersionPopup, updateButton)
};
