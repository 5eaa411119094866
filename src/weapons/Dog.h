#pragma once

#include "weapons/RainbowCat.h"

// A tap sends it level at the foe.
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
    float activatedDamagePercent = 1; // share of the bite's damage

    REFLECT(Dog, activatedSpeed, activatedDamagePercent)
};
