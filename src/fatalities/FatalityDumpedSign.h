#pragma once

#include "fatalities/FatalitySatelite.h"

class FatalityBricks;

// Many copies of the thrown weapon rain on the victim. For the road sign, bricks rain instead, and then a sign comes
// down.
class FatalityDumpedSign : public FatalitySatelite
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;

protected:
    Routine CreateSatellite() override;
    void SetSateliteVelocity() override;

private:
    // Template values
    Ref<FatalityBricks> fatalityBricksPrefab;
    bool isDumpedSignVerticalSpeedNeeded = true; // the sign falls straight down

    REFLECT(FatalityDumpedSign, fatalityBricksPrefab, isDumpedSignVerticalSpeedNeeded)
};
