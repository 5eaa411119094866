#pragma once

#include "fatalities/FatalitySatelite.h"

class FatalityTNTs;

// Dynamite drops on the victim and hisses; then all of it explodes at once. If GlobalSettings::AllowBreakPart is off,
// he stays standing, covered with soot.
class FatalityPickaxe : public FatalitySatelite
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void ExplodeCharacter(bool isNeedBloodEffects) override;

protected:
    Routine CreateSatellite() override; // creates no satellite, but explodes the dynamite
    void SetSateliteVelocity() override {}

private:
    // Template values
    Ref<FatalityTNTs> fatalityDynamitsPrefab;
    int32_t gutsMultiplier = 3;
    std::vector<BoneParticleSystem> boneSystems; // soot

    Ref<FatalityTNTs> fatalityDynamits;

    REFLECT(FatalityPickaxe, fatalityDynamitsPrefab, gutsMultiplier, boneSystems)
};
