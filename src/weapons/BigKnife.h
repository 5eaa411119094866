#pragma once

#include "weapons/Sword.h"

// A tap drops it straight down, point first, through a fighter below it and into the ground.
class BigKnife : public Sword
{
public:
    void OnTapActivation() override;
    void DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth) override;

protected:
    void CutThrough(CharacterBase* character, CollisionInfo& info) override;

private:
    bool hasCutStanding = false;

    REFLECT(BigKnife)
};
