#pragma once

#include "engine/Component.h"
#include "render/ILayoutCellHandler.h"

class BoxCollider;
class GUILayoutCell;

// Makes a collider as large as its cell, or lays it over another one.
class GUICellColliderSetter : public Component, public ILayoutCellHandler
{
public:
    void RepositionForCell(const LayoutCellInfo& info) override;

    // Template values
    Ref<GUILayoutCell> rePositionPlace; // the other cell; may be none
    Ref<BoxCollider> settedCollider;    // none: its own object's
    float sizeMultiplier = 1;

private:
    REFLECT(GUICellColliderSetter, rePositionPlace, settedCollider, sizeMultiplier)
};
