#pragma once

#include "core/GameObjectAnimationExtension.h"
#include "engine/Component.h"

// Starts an interface effect when its object is created.
class GUIEffectPlayOnAwake : public Component
{
public:
    void OnCreate() override { GameObjectAnimationExtension::PlayFX(Owner()); }

private:
    REFLECT(GUIEffectPlayOnAwake)
};
