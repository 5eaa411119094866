#pragma once

#include "engine/Action.h"
#include "engine/Component.h"

// A message over the game's first picture: needed files couldn't be loaded.
class LaunchNotice : public Component
{
public:
    static void Show(Transform* firstPicture, Action<> onTryAgain); // its button calls onTryAgain, in a later frame

private:
    void Button_OnClick();

    Action<> onTryAgain;

    REFLECT(LaunchNotice)
};
