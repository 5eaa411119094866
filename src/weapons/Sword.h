#pragma once

#include "weapons/Axe.h"

// Gets stuck like an axe. As the last blow, it cuts through the victim with its whole blade.
class Sword : public Axe
{
public:
    void SetCollidersEnabled(bool isEnabled) override;

private:
    REFLECT(Sword)
};
