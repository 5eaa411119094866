#pragma once

#include "fatalities/FatalityBase.h"

// The struck part comes off without blood.
class FatalityThrow : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StruckAgain(const CollisionInfo& infoCollision) override;
    void StopFatality() override;

private:
    void TearOff(RigidBody* part);
    void Plop(RigidBody* part);

    std::vector<Ref<Collider>> currentThrowParts; // parts that have come off

    REFLECT(FatalityThrow)
};
