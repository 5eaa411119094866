#pragma once

#include "weapons/Mjolnir.h"

// A tap sends it straight on at twice its speed.
class Shield : public Mjolnir
{
public:
    void OnCreate() override;
    void UpdateWeapon(float deltaTime) override;
    ICollidable* Collided(CollisionInfo& info) override;
    void Activate(WeaponActivationType activationType, ICollidable* collidedObject) override;
    void OnTapActivation() override;

private:
    REFLECT(Shield)
};
