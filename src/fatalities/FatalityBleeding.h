#pragma once

#include "fatalities/FatalityBase.h"

class WeaponGeneral;

// The victim falls with the weapon stuck in him. Its shaft turns upright, and a hat drops onto the end. Only a blow on
// one of the bleedingParts starts the scene.
class FatalityBleeding : public FatalityBase
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;

private:
    bool IsWounded(const BoneFollower* bone);
    Routine HangHatOn(Ref<WeaponGeneral> weapon);

    // Template values
    FatalityParts bleedingParts{};
    Ref<SceneProp> hatPrefab;

    REFLECT(FatalityBleeding, bleedingParts, hatPrefab)
};
