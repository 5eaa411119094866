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
    float activatedSpeed = 0; // from the weapons table: units/s

    REFLECT(Dog, activatedSpeed)
};
