#pragma once

#include "engine/Component.h"

class FlatSlicedSprite;
class FlatTextMesh;

// A title on a ribbon that is as wide as the text needs.
class GUIRibbon : public Component
{
public:
    void OnEnable() override { Fit(); }
    void OnAfterFrame() override { Fit(); }

    // Template values
    Ref<FlatSlicedSprite> ribbon;
    Ref<FlatTextMesh> label;
    float leastWidth = 240; // interface pixels, without the ribbon's tails

private:
    void Fit();

    float fittedWidth = -1; // the text's width when last fitted

    REFLECT(GUIRibbon, ribbon, label, leastWidth)
};
