#pragma once

#include "engine/Random.h"

class WeaponGeneral;

// When a good player taps: asked in every step of a flight, it says when the finger comes down. It sees what would miss
// and helps it; now and then it taps for the power alone, forgets, or comes late.
class TappingHand
{
public:
    explicit TappingHand(Random& chance); // each throw draws its own
    static TappingHand OfTheSure(); // for pictures: taps always and in time

    bool Taps(const WeaponGeneral* weapon, float deltaTime);

private:
    TappingHand() = default;

    bool isAsleep = false, isForThePower = false;
    float lateness = 0; // seconds
    float untilTap = -1; // seconds; below 0: the moment hasn't come
    float restTime = 0; // seconds until it may tap again
    int32_t taps = 0;
};
