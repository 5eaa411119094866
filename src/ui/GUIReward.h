#pragma once

#include "engine/Component.h"

class FlatSprite;
class FlatTextMesh;

// A heap of coins or gems with the amount below. A larger amount has a larger heap.
class GUIReward : public Component
{
public:
    void Show(bool areGems, int32_t amount);
    static void CentrePair(FlatSprite& icon, FlatTextMesh& label); // puts the amount after the icon and centres both

    // Template values
    Ref<FlatSprite> heap, icon;
    Ref<FlatTextMesh> label;

private:
    float HeapScale() const;

    REFLECT(GUIReward, heap, icon, label)
};
