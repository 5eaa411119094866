#pragma once

#include "core/AssetLink.h"
#include "weapons/WeaponGeneral.h"

// Each tap fires it from where it is, along where it points.
class Shotgun : public WeaponGeneral
{
public:
    void EmitObjects() override; // and flies on
    void OnTap();

private:
    // From the weapons table
    int32_t maxTapCount = 0;
    float bulletSpeed = 0; // units/s
    AssetLink shootEffectPrefab;

    int32_t currentTapCount = 0;

    REFLECT(Shotgun, maxTapCount, bulletSpeed, shootEffectPrefab)
    REFLECT_METHODS(Shotgun, OnTap)
};
