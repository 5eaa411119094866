#pragma once

#include <string_view>

// How long something lasted in a match, and when. It is kept in memory that processes share, so it holds no pointers.
struct Episode
{
    float seconds = 0;
    double matchTime = 0; // seconds at its end since the match was first watched
    char weapon[32] = ""; // the last one thrown

    // Takes over the other episode if it is longer.
    void KeepLonger(float otherSeconds, double otherTime, std::string_view otherWeapon)
    {
        if (otherSeconds <= seconds)
            return;
        *this = {.seconds = otherSeconds, .matchTime = otherTime};
        otherWeapon.copy(weapon, sizeof weapon - 1);
    }
};
