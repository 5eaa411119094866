#pragma once

#include "weapons/WeaponGeneral.h"

// Fires once for each tap, as long as it has shots left, and flies on.
class FiringWeapon : public WeaponGeneral
{
public:
    void OnTap();

protected:
    virtual void OnFired() {}

    int32_t maxTapCount = 6; // from the weapons table
    int32_t currentTapCount = 0;

private:
    REFLECT(FiringWeapon, maxTapCount)
    REFLECT_METHODS(FiringWeapon, OnTap)
};
