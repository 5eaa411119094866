#pragma once

#include "weapons/RainbowCat.h"

// A tap sends it off horizontally, at a set speed.
class Dog : public RainbowCat
{
public:
    void OnTapActivation() override;

protected:
    void CreateSoundPlay() override {}
    void ExplosionSoundPlay() override {}

private:
    // From the weapons table
    float activatedSpeed = 0;         // units/s
    float activatedDamagePercent = 1; // factor for the damage of a hit after the tap

    REFLECT(Dog, activatedSpeed, activatedDamagePercent)
};
