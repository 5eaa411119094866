#pragma once

#include "fatalities/FatalityBreak.h"

// Like FatalityBreak, but only the head can come off. The shovel leaves marks on the body.
class FatalityShovel : public FatalityBreak
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void BreakPartOnStart(const CollisionInfo&) override {}

private:
    Ref<FatalityMask> masks, decal; // template values: the wounds left by torn-off parts, and by the blow

    REFLECT(FatalityShovel, masks, decal)
};
