#pragma once

#include "fatalities/FatalityBase.h"

// Nothing happens. Then he remembers: boomerangs come back.
class FatalityBoomerang : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;

private:
    Routine StartCollisionFatality();

    bool isFatalityStarted = false; // once in a fighter's life

    REFLECT(FatalityBoomerang)
};
