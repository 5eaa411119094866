#pragma once

#include "core/AssetLink.h"
#include "weapons/FiringWeapon.h"

// Each tap fires it from where it is, along where it points.
class Shotgun : public FiringWeapon
{
public:
    void EmitObjects() override; // and flies on

protected:
    void OnFired() override;

private:
    // From the weapons table
    float bulletSpeed = 0; // units/s
    AssetLink shootEffectPrefab;

    REFLECT(Shotgun, bulletSpeed, shootEffectPrefab)
};
