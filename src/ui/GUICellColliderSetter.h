#pragma once

#include "engine/Component.h"
#include "render/ILayoutCellHandler.h"

class BoxCollider;
class GUILayoutCell;

// Makes a collider as large as its cell, or places it over another cell.
class GUICellColliderSetter : public Component, public ILayoutCellHandler
{
public:
    void RepositionForCell(const LayoutCellInfo& info) override;

    // Template values
    Ref<GUILayoutCell> rePositionPlace; // if set, the collider covers this cell
    Ref<BoxCollider> settedCollider;    // none: the object's own
    float sizeMultiplier = 1;

private:
    REFLECT(GUICellColliderSetter, rePositionPlace, settedCollider, sizeMultiplier)
};
