#pragma once

#include "engine/Component.h"

class FlatSprite;
class FlatTextMesh;

// A heap of coins or gems, the larger the more, with the amount below.
class GUIReward : public Component
{
public:
    void Show(bool areGems, int32_t amount);
    static void CentrePair(FlatSprite& icon, FlatTextMesh& label); // the amount after its coin

    // Template values
    Ref<FlatSprite> heap, icon;
    Ref<FlatTextMesh> label;

private:
    float HeapScale() const;

    REFLECT(GUIReward, heap, icon, label)
};
