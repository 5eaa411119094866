#include "fatalities/FatalityShovel.h"

#include "fatalities/FatalityManager.h"
#include "fatalities/FatalityMask.h"

static const NamedComponent<FatalityShovel> ADDED;

void FatalityShovel::ReadRow(TableRow& row)
{
    masks = TakeMask(row, "masks");
    decal = TakeMask(row, "decal");
    FatalityBreak::ReadRow(row);
}

void FatalityShovel::StartFatality(const CollisionInfo& infoCollision)
{
    cachedMask = masks;
    FatalityBreak::StartFatality(infoCollision);
    if (startFatalityUtilityBone.Get() == Head())
        BreakHead();
    else if (startFatalityUtilityBone.Get() == Body())
        SpurtAgainst(infoCollision);
    MarkWound(decal);
}
