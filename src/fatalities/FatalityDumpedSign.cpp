#include "fatalities/FatalityDumpedSign.h"

#include "fatalities/FatalityBricks.h"

static const NamedComponent<FatalityDumpedSign> ADDED;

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

// Where nothing large comes down at the end, it cheers at the rain.
Routine FatalityDumpedSign::CreateSatellite()
{
    co_await FatalitySatelite::CreateSatellite();
    if (!currentSatelite)
        FatalityBase::PlayCrowdHappySound();
}

void FatalityDumpedSign::SetSateliteVelocity()
{
    if (isDumpedSignVerticalSpeedNeeded)
        FallStraight();
    else
        FatalitySatelite::SetSateliteVelocity();
}
