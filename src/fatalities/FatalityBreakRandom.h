#pragma once

#include "fatalities/FatalityBreak.h"

// Loses any part, wherever he was struck.
class FatalityBreakRandom : public FatalityBreak
{
public:
    void BreakPartOnStart(const CollisionInfo& infoCollision) override;

private:
    REFLECT(FatalityBreakRandom)
};
