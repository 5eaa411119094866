#pragma once

#include "engine/Component.h"
#include "render/ILayoutCellHandler.h"

class BoxCollider;

// Makes a collider as large as its cell.
class ColliderResizer : public Component, public ILayoutCellHandler
{
public:
    void RepositionForCell(const LayoutCellInfo& info) override;

    // Template values
    float xCoof = 1, yCoof = 1;      // shares of the cell's size
    Ref<BoxCollider> settedCollider; // none: the object's own

private:
    REFLECT(ColliderResizer, xCoof, yCoof, settedCollider)
};
