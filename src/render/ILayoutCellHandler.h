#pragma once

#include "engine/Maths.h"
#include "engine/Reflect.h"

ENUM(GUILayouterType, Horizontal = 0, Vertical = 1)
ENUM(AnchorType, Top = 0, Bottom = 1, Left = 2, Right = 3, Center = 4) // where content lies in its cell

// A cell as a row or a column has placed it. Its position is the middle of what it holds.
struct LayoutCellInfo
{
    GUILayouterType type{};
    AnchorType anchor = AnchorType::Center;
    Rect cellRect; // interface pixels, as its layouter counts them
};

// Fits itself into a cell.
class ILayoutCellHandler
{
public:
    virtual ~ILayoutCellHandler() = default;
    virtual void RepositionForCell(const LayoutCellInfo& info) = 0;
};
