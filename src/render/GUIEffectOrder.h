#pragma once

#include "engine/Component.h"

// Draws an interface effect in front of everything else on its screen or popup. Parts with a sortingOrder below 0 are
// drawn just behind the picture that the effect is attached to. Parts with a sortingLayer in effects.json stay on that
// layer.
class GUIEffectOrder : public Component
{
public:
    void OnEnable() override;

private:
    REFLECT(GUIEffectOrder)
};
