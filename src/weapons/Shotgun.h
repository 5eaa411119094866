#pragma once

#include "core/AssetLink.h"
#include "weapons/FiringWeapon.h"

// A thrown gun. A tap fires a shot in the direction in which it points.
class Shotgun : public FiringWeapon
{
public:
    void EmitObjects() override; // the gun itself flies on

protected:
    void OnFired() override;

private:
    // From the weapons table
    float bulletSpeed = 0; // units/s
    AssetLink shootEffectPrefab;

    REFLECT(Shotgun, bulletSpeed, shootEffectPrefab)
};
