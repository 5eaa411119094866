#pragma once

#include "fatalities/FatalityElement.h"

// Hops from foot to foot, sniffs, and melts into a puddle. With a duck.
class FatalityAcid : public FatalityElement
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void PlayFatalityStartSound() override;

private:
    REFLECT(FatalityAcid)
};
