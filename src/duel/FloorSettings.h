#pragma once

#include "engine/Reflect.h"

// How uneven a match's floor is. Experienced players get settings with a higher winsCount.
struct FloorSettings
{
    int32_t winsCount = 0;
    int32_t maxHeight = 1, minHeight = -1; // in rows of soil tiles, both included
    int32_t minStraightParts = 1; // fewest flat pieces between two slopes
    int32_t maxStraightParts = 5; // most flat pieces between two slopes

    REFLECT(FloorSettings, winsCount, maxHeight, minHeight, minStraightParts, maxStraightParts)
};
