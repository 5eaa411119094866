#include "fatalities/FatalityDumpedSign.h"

#include "fatalities/FatalityBricks.h"

static const NamedComponent<FatalityDumpedSign> named;

void FatalityDumpedSign::ReadRow(TableRow& row)
{
    fatalityBricksPrefab = SceneProp::Take<FatalityBricks>(row, "fatalityBricksPrefab");
    FatalitySatelite::ReadRow(row);
}

void FatalityDumpedSign::StartFatality(const CollisionInfo& infoCollision)
{
    FatalitySatelite::StartFatality(infoCollision);
    if (fatalityBricksPrefab)
        FatalityBricks::Start(fatalityBricksPrefab, this);
}

void FatalityDumpedSign::SetSateliteVelocity()
{
    if (isDumpedSignVerticalSpeedNeeded)
        FallStraight();
    else
        FatalitySatelite::SetSateliteVelocity();
}
