#pragma once

#include "fatalities/FatalityBase.h"

// He stands to attention; head and arms leave, and the legs wait. The head comes back to them.
class FatalityPlasmaGrenade : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;

private:
    void Explode();
    Routine LandOnLegs();
    void BreakeParts(const std::vector<std::string>& bones, Vector3 velocity);
    void FreezeParts(const std::vector<std::string>& bones);

    float explodeCharacterForce = 0; // template value: units/s

    REFLECT(FatalityPlasmaGrenade, explodeCharacterForce)
};
