#pragma once

#include "fatalities/FatalityElement.h"

// The victim runs on the spot and melts into a puddle with a duck in it.
class FatalityAcid : public FatalityElement
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void PlayFatalityStartSound() override;

private:
    REFLECT(FatalityAcid)
};
