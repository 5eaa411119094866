#pragma once

#include "engine/Component.h"

// Cells that are all of one size.
class Grid : public Component
{
public:
    float cellWidth = 0, cellHeight = 0; // units

private:
    REFLECT(Grid, cellWidth, cellHeight)
};
