#pragma once

#include "engine/Action.h"
#include "engine/Component.h"

// What the player sees and touches: a screen, a popup, a button.
class GUIControl : public Component
{
public:
    using WhenDone = Action<GUIControl*>;

    virtual void Show(WhenDone onFinished) { onFinished(this); }
    virtual void Hide(WhenDone onFinished) { onFinished(this); }
    virtual void BackButtonPressed() {} // the device's back key

    REFLECT(GUIControl)
};
