#pragma once

#include "weapons/Axe.h"

// Sticks like an axe; through whoever is finished it goes with the whole blade.
class Sword : public Axe
{
public:
    void SetCollidersEnabled(bool isEnabled) override;

private:
    REFLECT(Sword)
};
