#pragma once

#include "engine/Component.h"

class FlatSlicedSprite;
class FlatTextMesh;

// A title on a ribbon that is as wide as its words ask for.
class GUIRibbon : public Component
{
public:
    void OnEnable() override { Fit(); }
    void OnAfterFrame() override { Fit(); }

    // Template values
    Ref<FlatSlicedSprite> ribbon;
    Ref<FlatTextMesh> label;
    float leastWidth = 240; // units, without the tails

private:
    void Fit();

    float fittedWidth = -1; // of the words

    REFLECT(GUIRibbon, ribbon, label, leastWidth)
};
