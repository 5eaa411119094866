#pragma once

#include "engine/Action.h"
#include "engine/Component.h"

// Over the first picture: something that the game is made of couldn't be fetched.
class LaunchNotice : public Component
{
public:
    static void Show(Transform* firstPicture, Action<> onTryAgain); // which is called with the button, in a later frame

private:
    void Button_OnClick();

    Action<> onTryAgain;

    REFLECT(LaunchNotice)
};
