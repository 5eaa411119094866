#pragma once

#include "engine/Maths.h"
#include "engine/Reflect.h"

ENUM(GUILayouterType, Horizontal = 0, Vertical = 1)
ENUM(AnchorType, Top = 0, Bottom = 1, Left = 2, Right = 3, Center = 4) // where content lies in its cell

// A cell of a GUILayouter, as passed to the cell's content.
struct LayoutCellInfo
{
    GUILayouterType type{};
    AnchorType anchor = AnchorType::Center;
    Rect cellRect; // interface pixels, in the space of the layouter
};

// Base class of components that fit themselves into a layout cell.
class ILayoutCellHandler
{
public:
    virtual ~ILayoutCellHandler() = default;
    virtual void RepositionForCell(const LayoutCellInfo& info) = 0;
};
