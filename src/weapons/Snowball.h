#pragma once

#include "weapons/BurstingWeapon.h"

class Snowball : public BurstingWeapon
{
private:
    REFLECT(Snowball)
};
