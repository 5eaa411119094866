#pragma once

#include "engine/Random.h"

class WeaponGeneral;

// Decides when a player taps during a weapon's flight; Taps() is called after each frame. Usually he taps only if the
// weapon would miss without that. In some throws he taps in any case, in some not at all, and often a little late.
class TappingHand
{
public:
    explicit TappingHand(Random& chance); // for one throw, with random mistakes
    static TappingHand OfTheSure(); // for pictures: taps in time, even if the weapon would hit anyway

    bool Taps(const WeaponGeneral* weapon, float deltaTime);

private:
    TappingHand() = default;

    bool isAsleep = false, isForThePower = false;
    float lateness = 0; // seconds
    float untilTap = -1; // seconds; below 0: no tap is planned
    float restTime = 0; // seconds until it may tap again
    int32_t taps = 0;
};
