#pragma once

#include "ui/GUIControl.h"

// The main menu. Until there is something to choose, it goes straight on to the next duel.
class MenuScreen : public GUIControl
{
public:
    static SceneObject* MakeTemplate();

    void Show(WhenDone onFinished) override;

private:
    REFLECT(MenuScreen)
};
