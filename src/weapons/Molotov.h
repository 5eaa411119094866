#pragma once

#include "weapons/WeaponGeneral.h"

// Breaks on what it hits, and leaves flames that can still burn a fighter later.
class Molotov : public WeaponGeneral
{
public:
    void OnHitActivation() override;

private:
    REFLECT(Molotov)
};
