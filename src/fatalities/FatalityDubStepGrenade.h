#pragma once

#include "fatalities/FatalityPulse.h"

// Head to the beat, twice its size. Drop. It has slipped into the collar.
class FatalityDubStepGrenade : public FatalityPulse
{
public:
    void ExplodePart(BoneFollower* boneUtility) override;
    void CreateBloodEffects() override {}

private:
    REFLECT(FatalityDubStepGrenade)
};
