#pragma once

#include "weapons/FiringWeapon.h"

// A tap throws off a burning star, each time in another direction.
class Shuriken : public FiringWeapon
{
public:
    void EmitObjects() override;
    void Disabled(bool forced) override;

protected:
    void UpdatePhysicalWeapon(float deltaTime) override;

private:
    float angleBetweenShurikens = 60; // degrees, from the weapons table

    REFLECT(Shuriken, angleBetweenShurikens)
};
