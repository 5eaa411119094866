#pragma once

#include "weapons/BurstingWeapon.h"

class EmittedHeart : public BurstingWeapon
{
private:
    REFLECT(EmittedHeart)
};
