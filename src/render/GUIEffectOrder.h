#pragma once

#include "engine/Component.h"

// Puts an effect of the interface in front of all that is on the screen or the popup; parts with a sortingOrder below 0
// only just behind what it hangs on.
class GUIEffectOrder : public Component
{
public:
    void OnEnable() override;

private:
    REFLECT(GUIEffectOrder)
};
