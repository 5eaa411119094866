#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"
#include "render/ILayoutCellHandler.h"

#include <memory>

// Shows its object and the object's children only within a rectangle, such as the visible part of a scrolling list. The
// rectangle can't be rotated. Inside another mask, only the part common to both is visible.
class FlatUIMask : public Component, public ILayoutCellHandler
{
public:
    void OnEnable() override { Build(); }
    void OnAfterFrame() override { Build(); } // the mask may have moved, or objects may have been added
    void OnDisable() override;

    void Build(); // applies the current size and position
    bool IsSeen(Vector3 worldPoint) const; // true: the point is inside the mask
    void RepositionForCell(const LayoutCellInfo& info) override; // becomes as large as the cell

    Vector2 size; // units; the object's position is the centre

private:
    Rect Area() const; // in the world

    std::shared_ptr<Rect> window = std::make_shared<Rect>(); // in the world; shared by all renderers it limits

    REFLECT_IN_SOURCE(FlatUIMask)
};
