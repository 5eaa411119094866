#pragma once

#include "engine/Event.h"
#include "ui/GUIControl.h"

ENUM(PopupType, None = 0, Timer = 1, Ammo = 2, Time = 3, Revieve = 4, SecondFatalityChancePopup = 48)

// A panel over the screens that waits for an answer.
class GUIPopup : public GUIControl
{
public:
    Event<GUIPopup*> OnPopupHide;

    REFLECT(GUIPopup)
};
