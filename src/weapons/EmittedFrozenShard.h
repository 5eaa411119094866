#pragma once

#include "weapons/WeaponGeneral.h"

// A splinter of ice with a random picture and a random speed.
class EmittedFrozenShard : public WeaponGeneral
{
public:
    void Shoot() override;
    void OnHitActivation() override { Explode(); }

protected:
    const std::vector<std::string>& PossiblePictures() const override { return possibleShards; }

private:
    // From the table of pieces
    float minSpeedRelativeDeviation = 1, maxSpeedRelativeDeviation = 1;
    std::vector<std::string> possibleShards; // pictures, one of which it shows

    REFLECT(EmittedFrozenShard, minSpeedRelativeDeviation, maxSpeedRelativeDeviation, possibleShards)
};
