#pragma once

#include "weapons/WeaponGeneral.h"

class Skate : public WeaponGeneral
{
private:
    REFLECT(Skate)
};
