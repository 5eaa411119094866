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

// The crowd cheers when the satellite strikes the victim. Without a satellite, it cheers now.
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
