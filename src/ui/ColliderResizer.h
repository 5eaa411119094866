#pragma once

#include "engine/Component.h"
#include "render/ILayoutCellHandler.h"

class BoxCollider;
class GUILayoutCell;

// Makes a collider as large as its cell, or as another one that it then lies over.
class ColliderResizer : public Component, public ILayoutCellHandler
{
public:
    void RepositionForCell(const LayoutCellInfo& info) override;

    // Template values
    float xCoof = 1, yCoof = 1; // of the cell's size
    Ref<BoxCollider> settedCollider;     // none: its own object's
    Ref<GUILayoutCell> rePositionPlace; // the other cell; may be none

private:
    REFLECT(ColliderResizer, xCoof, yCoof, settedCollider, rePositionPlace)
};
