#pragma once

#include "fatalities/FatalityBase.h"

// Plop, an arm is off, clean as a doll's: he lies here, it lies there. Each further blow takes another part.
class FatalityThrow : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StruckAgain(const CollisionInfo& infoCollision) override;
    void StopFatality() override;

private:
    void TearOff(RigidBody* part);
    void Plop(RigidBody* part);

    std::vector<Ref<Collider>> currentThrowParts; // off already

    REFLECT(FatalityThrow)
};
