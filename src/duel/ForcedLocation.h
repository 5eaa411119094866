#pragma once

#include "duel/Location.h"

// A location that is shown for some matches after a game update, before locations are picked at random again.
struct ForcedLocation
{
    LocationType forcedLocationType{};
    int32_t forcedShowTimes = 0; // matches left

    bool operator==(const ForcedLocation&) const = default;
    REFLECT(ForcedLocation, forcedLocationType, forcedShowTimes)
};
