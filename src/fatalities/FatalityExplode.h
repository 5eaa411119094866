#pragma once

#include "fatalities/FatalityBase.h"

// The victim is blown apart at once, or thrown up in one piece if GlobalSettings::AllowBreakPart is off.
class FatalityExplode : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;

private:
    bool isExplodeCollidedObject = true; // template value; true: only the struck part splashes

    REFLECT(FatalityExplode, isExplodeCollidedObject)
};
