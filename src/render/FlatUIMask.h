#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"
#include "render/ILayoutCellHandler.h"

#include <memory>

// A window in the interface: what its object and those below it draw is seen only within it, such as the cells of a
// list that scrolls. It lies upright; one within another shows what both do.
class FlatUIMask : public Component, public ILayoutCellHandler
{
public:
    void OnEnable() override { Build(); }
    void OnAfterFrame() override { Build(); } // it may have moved, and new content may have come
    void OnDisable() override;

    void Build(); // from the size, at once
    bool IsSeen(Vector3 worldPoint) const; // within it
    void RepositionForCell(const LayoutCellInfo& info) override; // becomes as large as the cell

    Vector2 size; // units, about the object's place

private:
    Rect Area() const; // in the world

    std::shared_ptr<Rect> window = std::make_shared<Rect>(); // of all that it shows, in the world

    REFLECT_IN_SOURCE(FlatUIMask)
};
