#pragma once

#include "weapons/WeaponGeneral.h"

// Every tap throws off a burning star, each in the next direction.
class Shuriken : public WeaponGeneral
{
public:
    void EmitObjects() override; // and flies on
    void OnTap();

protected:
    void UpdatePhysicalWeapon(float deltaTime) override;

private:
    // From the weapons table
    int32_t maxTapCount = 6;
    float angleBetweenShurikens = 60; // degrees

    int32_t currentTapCount = 0;

    REFLECT(Shuriken, maxTapCount, angleBetweenShurikens)
    REFLECT_METHODS(Shuriken, OnTap)
};
