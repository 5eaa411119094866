#pragma once

#include "engine/Component.h"
#include "render/ILayoutCellHandler.h"

class FlatBaseSprite;
class FlatUIScrollView;
class Transform;

// The thumb of a scroll bar: it goes from one end of its track to the other as a list goes from its first row to its
// last.
class SimpleScrollBar : public Component, public ILayoutCellHandler
{
public:
    void OnEnable() override;
    void RepositionForCell(const LayoutCellInfo& info) override; // the track may have another length now

    // Template values
    Ref<FlatUIScrollView> scrollView;
    Ref<Transform> beginTransform, endTransform; // of the track
    Ref<FlatBaseSprite> barSprite;
    bool isInversed = false;

private:
    void UpdatePosition();

    Vector3 directionVector{1, 0, 0};
    float scrollLength = 0, barHalfSize = 0; // of the world

    REFLECT(SimpleScrollBar, scrollView, beginTransform, endTransform, barSprite, isInversed)
};
