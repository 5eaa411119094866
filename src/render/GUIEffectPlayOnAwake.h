#pragma once

#include "core/GameObjectAnimationExtension.h"
#include "engine/Component.h"

// Starts an effect of the interface as soon as it exists.
class GUIEffectPlayOnAwake : public Component
{
public:
    void OnCreate() override { GameObjectAnimationExtension::PlayFX(Owner()); }

private:
    REFLECT(GUIEffectPlayOnAwake)
};
