#pragma once

#include "engine/Component.h"

// Fits an effect of the interface, made for its plain scale, to the scale that it has now, wherever it hangs. Once,
// when it is created. Nothing uses it.
class GUIEffectsScale : public Component
{
public:
    void OnCreate() override { Scale(); }
    void Scale();

    // Template values
    bool isZScale = true;
    bool isChildrenPositionScale = true; // off: parts stay where they are

private:
    REFLECT(GUIEffectsScale, isZScale, isChildrenPositionScale)
};
