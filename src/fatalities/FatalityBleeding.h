#pragma once

#include "fatalities/FatalityBase.h"

class WeaponGeneral;

// The point stays in him: a coat hook, from now on, and a hat finds it. Only for a blow on certain parts.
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
