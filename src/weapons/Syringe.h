#pragma once

#include "weapons/WeaponGeneral.h"

// Once it is stuck in something, its piston is pushed in.
class Syringe : public WeaponGeneral
{
public:
    void UpdateWeapon(float deltaTime) override;
    void DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth) override;

protected:
    void CompleteTemplate() override;

private:
    Ref<Sprite> piston;
    float pistonTargetPositionX = 78; // units, when it is pushed in

    bool needsToInject = false;
    float pistonInitialPositionX = 0;

    REFLECT(Syringe, piston, pistonTargetPositionX)
};
