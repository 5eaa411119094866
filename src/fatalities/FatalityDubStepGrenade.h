#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityPulse.h"

// Head to the beat, twice its size. Drop. It has slipped into the collar, and looks out.
class FatalityDubStepGrenade : public FatalityPulse
{
public:
    void ExplodePart(BoneFollower* boneUtility) override;
    void CreateBloodEffects() override {}

private:
    AssetLink eyesPrefab; // template value

    REFLECT(FatalityDubStepGrenade, eyesPrefab)
};
