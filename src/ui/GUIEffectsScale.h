#pragma once

#include "engine/Component.h"

// Gives a new effect the interface's scale. The game doesn't use this class.
class GUIEffectsScale : public Component
{
public:
    void OnCreate() override { Scale(); }
    void Scale();

    // Template values
    bool isZScale = true;
    bool isChildrenPositionScale = true; // false: the particle systems in it keep their places

private:
    REFLECT(GUIEffectsScale, isZScale, isChildrenPositionScale)
};
