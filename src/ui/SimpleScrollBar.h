#pragma once

#include "engine/Component.h"
#include "render/ILayoutCellHandler.h"

class FlatUIScrollView;
class Renderer;
class Transform;

// The thumb of a scroll bar: it goes from one end of its track to the other as a list goes from its first row to its
// last.
class SimpleScrollBar : public Component, public ILayoutCellHandler
{
public:
    void OnEnable() override;
    void RepositionForCell(const LayoutCellInfo&) override { UpdatePosition(); }
    void UpdatePosition(); // call it after changing the track's length

    // Template values
    Ref<FlatUIScrollView> scrollView;
    Ref<Transform> beginTransform, endTransform; // of the track
    Ref<Renderer> barSprite;                      // the thumb, which lies along its own x axis
    bool isInversed = false;

private:
    REFLECT(SimpleScrollBar, scrollView, beginTransform, endTransform, barSprite, isInversed)
};
