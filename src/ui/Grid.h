#pragma once

#include "engine/Component.h"

// The size of a grid's cells.
class Grid : public Component
{
public:
    float cellWidth = 0, cellHeight = 0;

private:
    REFLECT(Grid, cellWidth, cellHeight)
};
