#pragma once

#include "fatalities/FatalitySatelite.h"

class FatalityTNTs;

// The pickaxe found something: dynamite drops round him, hissing, and he notices nothing. The hissing stops; then all
// at once. Where bodies stay whole he stands on, well done.
class FatalityPickaxe : public FatalitySatelite
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void ExplodeCharacter(bool isNeedBloodEffects) override;

protected:
    Routine CreateSatellite() override; // none: it waits for the fuses
    void SetSateliteVelocity() override {}

private:
    // Template values
    Ref<FatalityTNTs> fatalityDynamitsPrefab;
    int32_t gutsMultiplier = 3;
    std::vector<BoneParticleSystem> boneSystems; // soot

    Ref<FatalityTNTs> fatalityDynamits;

    REFLECT(FatalityPickaxe, fatalityDynamitsPrefab, gutsMultiplier, boneSystems)
};
