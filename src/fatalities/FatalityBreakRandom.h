#pragma once

#include "fatalities/FatalityBreak.h"

// Like FatalityBreak, but the victim loses a random part, wherever the blow struck.
class FatalityBreakRandom : public FatalityBreak
{
public:
    void BreakPartOnStart(const CollisionInfo& infoCollision) override;

private:
    REFLECT(FatalityBreakRandom)
};
