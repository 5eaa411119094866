#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityPulse.h"

// The victim's head swells to the beat, up to twice its size, and pops. Then eyes look out of his collar.
class FatalityDubStepGrenade : public FatalityPulse
{
public:
    void ExplodePart(BoneFollower* boneUtility) override;
    void CreateBloodEffects() override {}

private:
    AssetLink eyesPrefab; // template value

    REFLECT(FatalityDubStepGrenade, eyesPrefab)
};
