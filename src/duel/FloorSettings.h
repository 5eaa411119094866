#pragma once

#include "engine/Reflect.h"

// How uneven a match's floor is. A level takes the entry with the largest winsCount that the player has reached.
struct FloorSettings
{
    int32_t winsCount = 0;
    int32_t maxHeight = 1, minHeight = -1; // rows, both included
    int32_t minStraightParts = 1; // flat pieces needed before a slope
    int32_t maxStraightParts = 5; // most flat pieces in a row

    REFLECT(FloorSettings, winsCount, maxHeight, minHeight, minStraightParts, maxStraightParts)
};
