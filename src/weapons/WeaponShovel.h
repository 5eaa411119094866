#pragma once

#include "weapons/WeaponGeneral.h"

// A tap sends it on horizontally, at activatedSpeed.
class WeaponShovel : public WeaponGeneral
{
public:
    void OnTapActivation() override;

private:
    // From the weapons table
    float activatedSpeed = 0; // units/s
    bool isRotateFromDirectionAfterActivation = true;

    REFLECT(WeaponShovel, activatedSpeed, isRotateFromDirectionAfterActivation)
};
