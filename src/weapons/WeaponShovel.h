#pragma once

#include "weapons/WeaponGeneral.h"

// Thrown in an arc; a tap in mid-air sends the shovel straight on.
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
