#pragma once

#include "fatalities/FatalityBase.h"

// Blown apart at once; where bodies stay whole he flies up as he is.
class FatalityExplode : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;

private:
    bool isExplodeCollidedObject = true; // template value: splashes where it struck, not from head and body

    REFLECT(FatalityExplode, isExplodeCollidedObject)
};
