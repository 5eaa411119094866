#pragma once

#include "fatalities/FatalitySatelite.h"

class FatalityBricks;

// The victim lies limp. After a pause arrows rain on him, and then one or more rockets.
class FatalityBurningArrows : public FatalitySatelite
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;

protected:
    void SetSateliteVelocity() override {} // the satellite, if the table sets one, simply falls

private:
    Routine RainArrows();

    // Template values
    Ref<FatalityBricks> fatalityArrowsPrefab, fatalityExplosiveArrowsPrefab;
    float startFatalityDelay = 2, lastArrowDelay = 2; // seconds

    REFLECT(FatalityBurningArrows, fatalityArrowsPrefab, fatalityExplosiveArrowsPrefab, startFatalityDelay,
            lastArrowDelay)
};
