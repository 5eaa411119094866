#pragma once

#include "ui/GUIPopup.h"

// Tells something, and goes with its button or by itself. What asks nothing needs no class of its own: a row in the
// source makes a popup of another type.
class NoticePopup : public GUIPopup
{
public:
    void OnFrame() override;

    float lifeTime = 0; // template value, seconds; 0: until the player has read it

private:
    REFLECT(NoticePopup, lifeTime)
};
