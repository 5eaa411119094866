#include "fatalities/FatalityBurningArrows.h"

#include "fatalities/FatalityBricks.h"
#include "fatalities/FatalityMask.h"
#include "fighters/CharacterBase.h"

static const NamedComponent<FatalityBurningArrows> ADDED;

void FatalityBurningArrows::ReadRow(TableRow& row)
{
    fatalityArrowsPrefab = SceneProp::Take<FatalityBricks>(row, "fatalityArrowsPrefab");
    fatalityExplosiveArrowsPrefab = SceneProp::Take<FatalityBricks>(row, "fatalityExplosiveArrowsPrefab");
    FatalitySatelite::ReadRow(row);
}

void FatalityBurningArrows::StartFatality(const CollisionInfo& infoCollision)
{
    FatalitySatelite::StartFatality(infoCollision);
    RainArrows();
}

Routine FatalityBurningArrows::RainArrows()
{
    GoLimp();
    co_await Seconds(startFatalityDelay);

    GoLimp(); // again, as a precaution
    if (FatalityMask* mask = CachedMask())
        mask->Activate(Victim()->HeadCollider(), Head());
    FatalityBricks::Start(fatalityArrowsPrefab, this);
    co_await Seconds(lastArrowDelay);

    FatalityBricks::Start(fatalityExplosiveArrowsPrefab, this);
}
