#pragma once

#include "fatalities/FatalityBreak.h"

// Into the shins: up like a lift, and down on his head.
class FatalityTurtleShell : public FatalityBreak
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void BreakPartOnStart(const CollisionInfo&) override {}

private:
    bool IsLegStruck();

    Ref<FatalityMask> masks, decal; // template values: of torn parts, and of the blow

    REFLECT(FatalityTurtleShell, masks, decal)
};
