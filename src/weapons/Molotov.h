#pragma once

#include "weapons/WeaponGeneral.h"

// Breaks on what it hits, and its flames lie in wait.
class Molotov : public WeaponGeneral
{
public:
    void OnHitActivation() override;

private:
    REFLECT(Molotov)
};
