#pragma once

#include "fatalities/FatalitySatelite.h"

class FatalityBricks;

// Limp, and nothing happens. Then his outline in arrows; then one more, with a fuse.
class FatalityBurningArrows : public FatalitySatelite
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;

protected:
    void SetSateliteVelocity() override {} // it simply falls

private:
    Routine RainArrows();

    // Template values
    Ref<FatalityBricks> fatalityArrowsPrefab, fatalityExplosiveArrowsPrefab;
    float startFatalityDelay = 2, lastArrowDelay = 2; // seconds

    REFLECT(FatalityBurningArrows, fatalityArrowsPrefab, fatalityExplosiveArrowsPrefab, startFatalityDelay,
            lastArrowDelay)
};
