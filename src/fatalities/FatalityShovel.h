#pragma once

#include "fatalities/FatalityBreak.h"

// Clang: flat on his back, with a splat where it struck.
class FatalityShovel : public FatalityBreak
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void BreakPartOnStart(const CollisionInfo&) override {}

private:
    Ref<FatalityMask> masks, decal; // template values: of torn parts, and of the blow

    REFLECT(FatalityShovel, masks, decal)
};
