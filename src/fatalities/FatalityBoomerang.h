#pragma once

#include "fatalities/FatalityBase.h"

// The victim is blown up after a pause, as if the boomerang had to come back first.
class FatalityBoomerang : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;

private:
    Routine StartCollisionFatality();

    bool isFatalityStarted = false; // the scene plays only once per fighter

    REFLECT(FatalityBoomerang)
};
