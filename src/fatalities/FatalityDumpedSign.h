#pragma once

#include "fatalities/FatalitySatelite.h"

class FatalityBricks;

// It rains what was thrown, twenty times. For the road sign it rains bricks, and then: no entry, from above.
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
    bool isDumpedSignVerticalSpeedNeeded = true; // falls straight

    REFLECT(FatalityDumpedSign, fatalityBricksPrefab, isDumpedSignVerticalSpeedNeeded)
};
